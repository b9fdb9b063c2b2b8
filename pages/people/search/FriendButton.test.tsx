import { act, fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { standIn } from '#shell/start/standIn.ts';
import { friendService } from '../relations/friendService.ts';
import { type FriendState, noFriends } from '../relations/friendState.ts';
import { FriendButton } from './FriendButton.tsx';

test('whoever sends a friend request by keys keeps the focus, and sends no second one', () => {
  const friends = createStore<FriendState>(noFriends);
  const onAddFriend = vi.fn(async () => true);
  const person = { userId: 'ada', friendRequestAllowed: true, isFriend: false };
  const provides = [standIn(friendService, friends)];
  renderInShell(<FriendButton person={person} onAddFriend={onAddFriend} />, [{ name: 'friends', provides }]);
  const button = screen.getByRole<HTMLButtonElement>('button', { name: 'Add friend' });
  const request = { id: 'r', userId: 'ada', displayName: 'Ada', username: 'ada', createdAt: '' };
  act(() => friends.set({ ...noFriends, requests: [{ ...request, direction: 'outgoing', status: 'pending' }] }));
  // The browser takes the focus from a disabled button.
  expect([button.textContent, button.disabled]).toEqual(['Request pending', false]);
  fireEvent.click(button);
  expect(onAddFriend).not.toHaveBeenCalled();
});
