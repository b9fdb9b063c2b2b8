import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { groupConversations } from '#direct/groups/groupConversations.ts';
import { friendService } from '#people/relations/friendService.ts';
import { type FriendState, noFriends } from '#people/relations/friendState.ts';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { AddPeopleDialog } from './AddPeopleDialog.tsx';
import { directCalls } from './directCalls.ts';

const personOf = (name: string) => ({ userId: name, displayName: name, username: name, avatarUrl: undefined });

test('whoever is no friend yet is asked in the list, and the call goes on once everybody has accepted', async () => {
  const [tom, mia, ida] = ['Tom', 'Mia', 'Ida'].map(personOf);
  const suggestions = [mia, ida].map(person => ({ ...person, mutualCommunityCount: 1 }));
  const state = createStore({ ...noFriends, suggestions } as unknown as FriendState);
  const sendFriendRequest = async (userId: string) => {
    const request = { ...personOf(userId), id: userId, direction: 'outgoing' };
    state.update(now => ({ ...now, requests: [...now.requests, request] }) as unknown as FriendState);
    return { ok: true };
  };
  const accept = (userId: string) =>
    act(() =>
      state.update(now => {
        const requests = now.requests.filter(request => request.userId !== userId);
        return { ...now, requests, friends: [...now.friends, personOf(userId)] } as unknown as FriendState;
      }),
    );
  const groups = { ...createStore({ groups: [] }), refresh: async () => {}, perform: vi.fn(async () => undefined) };
  const active = { id: 'call', participants: [tom, mia] };
  const provides = [
    provide(friendService, { ...state, sendFriendRequest } as never),
    provide(directCalls, createStore({ active }) as never),
    provide(groupConversations, groups as never),
  ];
  renderInShell(<AddPeopleDialog onClose={() => {}} />, [{ name: 'friends', provides }], 'Tom');
  const ask = (name: string) => fireEvent.click(screen.getByText(name).closest('li')!.querySelector('button')!);
  ask('Ida');
  ask('Mia');
  await screen.findByText(/As soon as your request is accepted/);
  accept('Ida');
  await screen.findByRole('checkbox', { name: /Ida/, checked: true });
  expect(groups.perform).not.toHaveBeenCalled();
  accept('Mia');
  await waitFor(() => expect(groups.perform).toHaveBeenCalledOnce());
});
