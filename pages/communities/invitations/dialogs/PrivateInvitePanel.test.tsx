import { fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { friendService } from '#people/relations/friendService.ts';
import { type FriendRecord, noFriends } from '#people/relations/friendState.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { standIn } from '#shell/start/standIn.ts';
import { sampleCommunity, sampleMember } from '../../rules/sampleCommunity.ts';
import { PrivateInvitePanel } from './PrivateInvitePanel.tsx';

test.each([
  ['a guest', []],
  ['a member', [sampleMember('l')]],
])('the first name of a friend who is %s invites no stranger who bears it as a username', (_, members) => {
  const lena = { userId: 'l', displayName: 'Lena Hofmann', username: 'l.hofmann' } as FriendRecord;
  const friends = createStore({ ...noFriends, reading: 'there' as const, friends: [lena] });
  const community = sampleCommunity({ visibility: 'secret', members });
  renderInShell(<PrivateInvitePanel community={community} onClose={vi.fn()} />, [
    { name: 'friends', provides: [standIn(friendService, friends)] },
  ]);
  const field = screen.getByLabelText<HTMLInputElement>('Who do you want to invite?');
  const canInvite = () => !screen.getByRole<HTMLButtonElement>('button', { name: 'Create invitation' }).disabled;
  const type = (value: string) => {
    fireEvent.change(field, { target: { value } });
    return canInvite();
  };
  expect(['lena', '@lena', 'l.hofmann', 'ena', 'Lena'].map(type)).toEqual([false, true, true, true, false]);
  fireEvent.click(screen.getByRole('button', { name: 'Lena Hofmann' }));
  expect([field.value, canInvite()]).toEqual(['l.hofmann', true]);
});
