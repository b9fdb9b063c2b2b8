/*
 * Checks that dragging a category to the place of another is sent as single steps up or down, and
 * that the store ends up in the order the person sees.
 */
import { expect, test, vi } from 'vitest';
import { createShell } from '#shell/start/createShell.ts';
import { communityStructureService } from '../channels/communityStructureService.ts';
import { communityStore } from '../joined/communityStore.ts';
import { sampleCommunity } from '../rules/sampleCommunity.ts';
import { bringCategory } from './categoryActions.ts';

// The start is chat, teams, board. Chat goes from place 0 to 2, hence two steps down; board goes
// from 2 to 1, one step up. A category dropped on itself sends nothing.
test.each([
  ['chat', 'board', 'teams board chat', ['down', 'down']],
  ['board', 'teams', 'chat board teams', ['up']],
  ['teams', 'teams', 'chat teams board', []],
])('%s takes the place of %s', async (id, placeId, order, steps) => {
  const shell = createShell({ userId: 'ada', features: [], report: vi.fn() });
  const communities = shell.use(communityStore);
  const categories = ['chat', 'teams', 'board'].map(name => ({ id: name, name, channels: [] }));
  communities.addCommunity(sampleCommunity({ categories }));
  // Agrees to each step without a backend, so what is compared below is the number and direction
  // of the steps.
  const move = vi.spyOn(communityStructureService, 'moveTextCategory').mockResolvedValue({ ok: true, data: true });
  await bringCategory(shell, 'sky', id, placeId);
  // The direction is the third argument of the call; the first two are skipped.
  expect(move.mock.calls.map(([, , direction]) => direction)).toEqual(steps);
  expect(
    communities
      .find('sky')!
      .categories.map(category => category.id)
      .join(' '),
  ).toBe(order);
  move.mockRestore();
});
