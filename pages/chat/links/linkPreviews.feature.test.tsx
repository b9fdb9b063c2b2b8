/*
 * Fills the cache with one key of each kind, sends a page event and compares which keys are gone.
 * The cache and the page's events are shared by all cases, so each one fills the keys anew and
 * stops its shell at the end.
 */
import { expect, test } from 'vitest';
import { requestDiscipline } from '#core/backend/requestDiscipline.ts';
import { createShell } from '#shell/start/createShell.ts';
import { feature } from './linkPreviews.feature.ts';

/**
 * The order counts: the cases pick keys by position, and the dropped ones are listed in this
 * order.
 */
const kept = ['profile:ada', 'profile:ben', 'community:aurora', 'event:open-day', 'url:https://corvela.example/@ada'];

test.each([
  ['zuvan:profile-media-updated', { userId: 'ada' }, ['profile:ada']],
  ['zuvan:public-handle-changed', { userId: 'ada' }, ['profile:ada', kept[4]]],
  ['zuvan:blocks-changed', null, ['profile:ada', 'profile:ben', kept[4]]],
  ['zuvan:public-address-changed', { communityId: 'aurora', eventId: 'open-day' }, kept.slice(2)],
])('after %s about %o what it changed is asked for again', async (name, detail, dropped) => {
  const shell = createShell({ userId: 'elif', features: [feature], report: fault => expect.fail(String(fault)) });
  shell.start();
  for (const key of kept) await requestDiscipline.share(`link-preview:${key}`, 60_000, async () => 'kept');
  // Listeners run before dispatchEvent returns, so the cache can be read at once.
  dispatchEvent(new CustomEvent(name, { detail }));
  const isDropped = (key: string) => requestDiscipline.readCached(`link-preview:${key}`) === undefined;
  expect(kept.filter(isDropped)).toEqual(dropped);
  await shell.stop();
});
