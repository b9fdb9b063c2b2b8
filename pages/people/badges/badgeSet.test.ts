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
const withKind = (changes: object) => ({ catalog: { ...catalog, ...changes } });

test.each([
  ['a whole set', set, true],
  ['somebody else’s, without a revision', { ...set, own: false, revision: undefined }, true],
  ['four badges beside a name', { ...set, showcase: [badge, badge, badge, badge] }, false],
  ['half a revision', { ...set, revision: 2.5 }, false],
  ['no list', { ...set, badges: null }, false],
])('tells a set of badges from other answers: %s', (_, reply, isTaken) => {
  expect(readBadgeSet(reply) !== undefined).toBe(isTaken);
});

test.each<[string, object, boolean]>([
  ['120 months in a row', { prestigeCount: 120 }, true],
  ['121', { prestigeCount: 121 }, false],
  ['an id that nobody gave', { id: 'plan_gold' }, false],
  ['a badge that was sold', withKind({ sold: true }), false],
  ['a name without its first language', withKind({ name_i18n: { en: 'Helpful' } }), false],
  ['a name that is a number', withKind({ name_i18n: { tr: 'Yararlı', en: 7 } }), false],
])('leaves out only the badge that can’t be right: %s', (_, changes, isTaken) => {
  const other = { ...badge, ...changes };
  const read = readBadgeSet({ ...set, badges: [badge, other], showcase: [other, badge] });
  expect(read).toMatchObject(isTaken ? { badges: [badge, other] } : { badges: [badge], showcase: [badge] });
});
