import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { friendService } from '#people/relations/friendService.ts';
import { createShell } from '#shell/start/createShell.ts';
import { directMessageApi } from '../messages/directMessageApi.ts';
import { directConversations } from './directConversations.ts';
import { openToFriends } from './openToFriends.ts';

test('whoever becomes a friend has their request to write accepted, once and alone', async () => {
  const accept = vi
    .spyOn(directMessageApi, 'acceptDirectMessageRequest')
    .mockResolvedValue({ ok: true, data: undefined });
  const shell = createShell({ userId: 'ben', features: [], report: vi.fn() });
  const friends = createStore<{ friends: { userId: string }[] }>({ friends: [] });
  Object.assign(shell.use(friendService), friends);
  const ask = (userId: string) => ({ id: `from ${userId}`, participantUserId: userId, acceptanceState: 'pending' });
  const conversations = createStore([ask('ada'), ask('cem')]);
  Object.assign(shell.use(directConversations), conversations);
  const stop = shell.use(openToFriends).start();
  friends.set({ friends: [{ userId: 'ada' }] });
  conversations.set([ask('cem'), ask('ada')]);
  await vi.waitFor(() => expect(accept.mock.calls).toEqual([['from ada']]));
  stop();
});
