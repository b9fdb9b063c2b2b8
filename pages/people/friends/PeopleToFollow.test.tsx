import { fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, test } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { standIn } from '#shell/start/standIn.ts';
import { followedUsers } from '../relations/followedUsers.ts';
import { friendService } from '../relations/friendService.ts';
import { noFriends } from '../relations/friendState.ts';
import { PeopleToFollow } from './PeopleToFollow.tsx';

test('who has just been followed stays, and nobody takes their place under the pointer', async () => {
  const suggestions = ['Ada', 'Ben', 'Cem', 'Dora', 'Emil'].map((displayName, at) => ({
    userId: displayName,
    displayName,
    username: displayName.toLowerCase(),
    mutualCommunityCount: at === 4 ? 0 : 1,
    followedByCurrentUser: false,
  }));
  const followed = {
    ...createStore<readonly string[]>(['Ben']),
    setFollowed: async (userId: string) => {
      followed.update(ids => [...ids, userId]);
      return { ok: true, data: undefined } as const;
    },
    start: () => () => {},
  };
  const provides = [
    standIn(friendService, createStore({ ...noFriends, suggestions })),
    provide(followedUsers, followed),
  ];
  renderInShell(<PeopleToFollow except="Ada">{people => people}</PeopleToFollow>, [{ name: 'neighbours', provides }]);
  const buttons = () => screen.getAllByRole('button').map(button => button.ariaLabel ?? button.textContent);
  const rest = ['View Dora’s profile', 'Follow', 'View Emil’s profile', 'Follow'];
  expect(buttons()).toEqual(['View Cem’s profile', 'Follow', ...rest]);
  fireEvent.click(screen.getAllByRole('button', { name: 'Follow' })[0]!);
  await waitFor(() => expect(buttons()).toEqual(['View Cem’s profile', 'Following', ...rest]));
});
