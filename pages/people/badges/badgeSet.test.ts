import { expect, test } from 'vitest';
import { describeBadge } from '#local/backend/modules/people/badgeCatalogue.ts';
import { readBadgeSet } from './badgeSet.ts';

const catalog = describeBadge('helpful')!;
const badge = {
  id: 'plan_pro',
  awardedAt: null,
  periodKey: null,
  prestigeCount: 1,
  visible: true,
  pinnable: true,
  catalog,
};
const set = {
  ok: true,
  own: true,
  showBadges: true,
  revision: 0,
  badges: [badge],
  showcase: [badge],
  available: [catalog],
};
const withBadge = (changes: object) => ({ ...set, badges: [{ ...badge, ...changes }] });
const withKind = (changes: object) => withBadge({ catalog: { ...catalog, ...changes } });

test.each([
  ['a whole set', set, true],
  ['somebody else’s, without a revision', { ...set, own: false, revision: undefined }, true],
  ['120 months in a row', withBadge({ prestigeCount: 120 }), true],
  ['121', withBadge({ prestigeCount: 121 }), false],
  ['an id that nobody gave', withBadge({ id: 'plan_gold' }), false],
  ['a badge that was sold', withKind({ sold: true }), false],
  ['a name without its first language', withKind({ name_i18n: { en: 'Helpful' } }), false],
  ['a name that is a number', withKind({ name_i18n: { tr: 'Yararlı', en: 7 } }), false],
  ['four badges beside a name', { ...set, showcase: [badge, badge, badge, badge] }, false],
  ['half a revision', { ...set, revision: 2.5 }, false],
])('takes a set of badges whole or not at all: %s', (_, reply, isTaken) => {
  expect(readBadgeSet(reply) !== undefined).toBe(isTaken);
});
