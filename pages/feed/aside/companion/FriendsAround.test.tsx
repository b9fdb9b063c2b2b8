import { screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { networkStatusService } from '#core/network/networkStatusService.ts';
import { createStore } from '#core/state/store.ts';
import { friendService } from '#people/relations/friendService.ts';
import { noFriends } from '#people/relations/friendState.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { standIn } from '#shell/start/standIn.ts';
import { FriendsAround } from './FriendsAround.tsx';

afterEach(() => void vi.restoreAllMocks());

test('no friend is here for whoever has had no connection for a while', async () => {
  const known = { ...networkStatusService.getSnapshot(), offlineSince: Date.now() - 14_500 };
  vi.spyOn(networkStatusService, 'getSnapshot').mockReturnValue(known);
  const ben = { userId: 'ben', displayName: 'Ben', status: 'online' };
  const friends = createStore({ ...noFriends, reading: 'there', friends: [ben] });
  const provides = [standIn(friendService, friends)];
  renderInShell(<FriendsAround />, [{ name: 'friends', provides }]);
  screen.getByText('Ben');
  await waitFor(() => expect(screen.queryByText('Ben')).toBeNull());
});
