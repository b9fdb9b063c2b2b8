import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { failure, type ServiceFailure } from '#core/values/serviceResult.ts';
import { friendService } from '#people/relations/friendService.ts';
import { type FriendState, noFriends } from '#people/relations/friendState.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { standIn } from '#shell/start/standIn.ts';
import { ToastRegion } from '#ui/layers/ToastRegion.tsx';
import { sampleCommunity } from '../../rules/sampleCommunity.ts';
import { InviteFriendPanel } from './InviteFriendPanel.tsx';

test.each([
  ['are awaited', {}, [false, false]],
  ['couldn’t be read', { reading: 'failed' }, [false, true]],
  ['are older than the last attempt to read them', { reading: 'there', outdated: ['relationships'] }, [false, true]],
  ['are known to be none', { reading: 'there' }, [true, false]],
] satisfies [string, Partial<FriendState>, [boolean, boolean]][])(
  'while the friends %s, people read only what is known',
  (_, state, seen) => {
    renderInShell(<InviteFriendPanel community={sampleCommunity()} invite={undefined} getInvite={vi.fn()} />, [
      { name: 'friends', provides: [standIn(friendService, createStore({ ...noFriends, ...state }))] },
    ]);
    const retry = screen.queryByRole('button', { name: 'Retry' });
    expect([screen.queryByText(/^There are no friends to invite/) !== null, retry !== null]).toEqual(seen);
  },
);

test('whoever leaves at once hears that a friend hasn’t got the invitation', async () => {
  const answer = Promise.withResolvers<ServiceFailure>();
  const friends = [{ userId: 'grace', displayName: 'Grace', username: 'grace', status: 'online' as const }];
  const { unmount } = renderInShell(
    <InviteFriendPanel
      community={sampleCommunity({ members: [] })}
      invite={undefined}
      getInvite={() => answer.promise}
    />,
    [{ name: 'friends', provides: [standIn(friendService, createStore({ ...noFriends, reading: 'there', friends }))] }],
  );
  fireEvent.click(screen.getByRole('button', { name: 'Send invitation' }));
  unmount();
  render(<ToastRegion />);
  answer.resolve(failure('NETWORK'));
  await screen.findAllByText(/connection/);
});
