import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { groupConversations } from '#direct/groups/groupConversations.ts';
import { friendService } from '#people/relations/friendService.ts';
import { type FriendState, noFriends } from '#people/relations/friendState.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { standIn } from '#shell/start/standIn.ts';
import { directCalls } from '../directCalls.ts';
import { AddPeopleDialog } from './AddPeopleDialog.tsx';

const personOf = (name: string) => ({ userId: name, displayName: name, username: name, avatarUrl: undefined });
const [tom, mia, ida] = ['Tom', 'Mia', 'Ida'].map(personOf);

/** Tom talks to Mia. Answers how somebody accepts his request, and what would begin the group. */
function open(relations: object) {
  const state = createStore({ ...noFriends, ...relations } as FriendState);
  const change = (next: (now: FriendState) => object) => state.update(now => ({ ...now, ...next(now) }));
  const sendFriendRequest = async (userId: string) => {
    const request = { ...personOf(userId), id: userId, direction: 'outgoing' };
    change(({ requests }) => ({ requests: [...requests, request] }));
    return { ok: true };
  };
  const accept = (userId: string) =>
    act(() =>
      change(({ requests, friends }) => ({
        requests: requests.filter(request => request.userId !== userId),
        friends: [...friends, personOf(userId)],
      })),
    );
  const begin = vi.fn(async () => ({ ok: false, error: { code: 'NETWORK' } }));
  const groups = { ...createStore({ groups: [] }), refresh: async () => {}, perform: begin };
  const provides = [
    standIn(friendService, { ...state, sendFriendRequest }),
    standIn(directCalls, createStore({ active: { id: 'call', participants: [tom, mia] } })),
    standIn(groupConversations, groups),
  ];
  renderInShell(<AddPeopleDialog onClose={() => {}} />, [{ name: 'friends', provides }], 'Tom');
  return { accept, begin };
}

test('one press asks everybody who is no friend yet, and the call goes on once they have accepted', async () => {
  const { accept, begin } = open({ suggestions: [mia, ida].map(one => ({ ...one, mutualCommunityCount: 1 })) });
  fireEvent.click(screen.getByText('Ida').closest('li')!.querySelector('button')!);
  await waitFor(() => expect(screen.getAllByText('Request pending')).toHaveLength(2));
  accept('Ida');
  await screen.findByRole('checkbox', { name: /Ida/, checked: true });
  expect(begin).not.toHaveBeenCalled();
  accept('Mia');
  await waitFor(() => expect(begin).toHaveBeenCalledOnce());
});

test('whoever brings a friend to somebody who is none yet only waits for them to accept', async () => {
  const { accept, begin } = open({ friends: [ida] });
  fireEvent.click(screen.getByRole('checkbox', { name: /Ida/ }));
  fireEvent.click(screen.getByRole('button', { name: 'Add people' }));
  await screen.findByText('Request pending');
  expect(begin).not.toHaveBeenCalled();
  accept('Mia');
  await waitFor(() => expect(begin).toHaveBeenCalledOnce());
});
