import { expect, test, vi } from 'vitest';
import { channelUnreadService } from './channelUnreadService.ts';
import { createUnreadCounts } from './unreadCounts.ts';

test('who asks again for what still waits in line doesn’t make the line longer', async () => {
  const ask = vi.spyOn(channelUnreadService, 'listCommunityUnread').mockResolvedValue({ ok: true, data: [] });
  const communities = { find: () => undefined, patchCommunity: vi.fn(), setCommunityUnreadState: vi.fn() };
  const counts = createUnreadCounts({
    communities,
    attention: { isReading: () => false },
    countSinceRead: async states => states,
  });
  const ids = ['a', 'b', 'c', 'd', 'e', 'f'];
  await Promise.all([...ids, 'e', 'f'].map(counts.ask));
  expect(ask.mock.calls.flat().toSorted()).toEqual(ids);
  ask.mockRestore();
});
