import { act, fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { communityStore } from '#communities/joined/communityStore.ts';
import { sampleCommunity, sampleMember } from '#communities/rules/sampleCommunity.ts';
import { createStore } from '#core/state/store.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { standIn } from '#shell/start/standIn.ts';
import { voiceSession } from '../session/voiceSession.ts';
import { idleVoice } from '../session/voiceSnapshot.ts';
import { InviteDialog } from './InviteDialog.tsx';
import { roomRings } from './roomRings.ts';

test('several people are rung from one list, which tells what becomes of each', () => {
  const community = sampleCommunity({ members: ['Tom', 'Mia'].map(name => sampleMember(name)) });
  const rings = createStore({ outgoing: null, asked: [] as object[] });
  const ring = vi.fn(async ({ id }: { id: string }) =>
    rings.update(({ asked }) => ({ outgoing: null, asked: [{ target: { id }, status: 'ringing' }, ...asked] })),
  );
  const provides = [standIn(communityStore, createStore([community])), standIn(roomRings, { ...rings, ring })];
  const onClose = vi.fn();
  const room = { kind: 'community', communityId: community.id, channelId: 'hall', channelName: 'hall' } as never;
  renderInShell(<InviteDialog room={room} onClose={onClose} />, [{ name: 'rings', provides }]);
  const rowOf = (name: RegExp) => screen.getByRole('button', { name });
  screen.getByRole('dialog', { name: 'Invite someone to voice' });
  fireEvent.click(rowOf(/Tom/));
  fireEvent.click(rowOf(/Mia/));
  expect(onClose).not.toHaveBeenCalled();
  expect(ring.mock.calls.map(([{ id }]) => id)).toEqual(['Tom', 'Mia']);
  act(() =>
    rings.update(({ asked: [mia, tom] }) => ({ outgoing: null, asked: [mia!, { ...tom, status: 'declined' }] })),
  );
  expect([/Tom/, /Mia/].map(name => rowOf(name).textContent)).toEqual([
    expect.stringContaining('Declined'),
    expect.stringContaining('Ringing'),
  ]);
});

test('those who are likely to come stand first, and nobody whom the person has blocked', () => {
  const of = (name: string, status: 'online' | 'idle' | 'dnd' | 'offline') => ({ ...sampleMember(name), status });
  const members = [of('Ida', 'dnd'), of('Eve', 'online'), of('Zoe', 'online'), of('Ali', 'idle'), of('Ben', 'online')];
  const community = sampleCommunity({ members: [...members, of('Tom', 'offline')] });
  const provides = [standIn(communityStore, createStore([community])), standIn(blockedUserIds, createStore(['Eve']))];
  const room = { kind: 'community', communityId: community.id, channelId: 'hall', channelName: 'hall' } as never;
  renderInShell(<InviteDialog room={room} onClose={() => {}} />, [{ name: 'people', provides }]);
  expect(
    screen.getAllByRole('listitem').map(({ textContent }) => textContent?.match(/Ida|Eve|Zoe|Ali|Ben|Tom/)?.[0]),
  ).toEqual(['Ben', 'Zoe', 'Ali', 'Ida']);
});

test('whoever has left the room can ask nobody into it any more', () => {
  const voice = createStore({ ...idleVoice, roomName: 'hall' as string | null });
  const room = { kind: 'community', communityId: 'guild', channelId: 'hall', channelName: 'hall' } as never;
  const onClose = vi.fn();
  renderInShell(<InviteDialog room={room} onClose={onClose} />, [
    { name: 'voice', provides: [standIn(voiceSession, voice)] },
  ]);
  act(() => voice.update(now => ({ ...now, muted: true })));
  expect(onClose).not.toHaveBeenCalled();
  act(() => voice.set(idleVoice));
  expect(onClose).toHaveBeenCalled();
});
