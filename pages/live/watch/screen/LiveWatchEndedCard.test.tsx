/*
 * Covers what the card shows after a stream has ended: the way to the broadcaster's next stream,
 * the text for a stream without a title, and the line about still being in the voice room. The
 * first test works against a small local backend, the last against a voice store that the test
 * changes by hand.
 */
import { act, fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { channels } from '#local/backend/modules/communities/communities.ts';
import { community_live_screen_sessions as sessions } from '#local/backend/modules/live/shares.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { voiceSession } from '#voice/session/voiceSession.ts';
import { idleVoice, type VoiceSessionSnapshot } from '#voice/session/voiceSnapshot.ts';
import { type LiveShareRow, mapLiveShareRow } from '../../shares/liveShare.ts';
import { LiveWatchEndedCard } from './LiveWatchEndedCard.tsx';

/**
 * Opened once for the whole file, with Ada signed in: that makes her a viewer of Ben's streams in
 * the first test.
 */
const world = openSmallWorld({ signedIn: 'ada' });

test('whoever watched somebody that now shows something else finds the way there', async () => {
  const community_id = small.community;
  const { id: channel_id } = world.db(channels).insert({ community_id, name: 'stage', type: 'voice', position: 9 });
  // Both streams share this place, so they differ only in title and status, and in the id that the
  // backend gives them.
  const place = { community_id, channel_id, livekit_room_name: `community:${community_id}:voice:${channel_id}` };
  const show = (title: string, status: 'ended' | 'live') =>
    world.db(sessions).insert({ ...place, broadcaster_user_id: smallPeople.ben.id, title, status });
  const over = show('Kettles', 'ended');
  // The card is given the ended stream only; it has to find this one through the broadcaster's id.
  const next = show('Teapots', 'live');
  const { shell } = renderInShell(<LiveWatchEndedCard session={mapLiveShareRow(over)} onBack={vi.fn()} />);
  // Stubbed so that the click goes nowhere and only its target is checked.
  const open = vi.spyOn(shell.navigation, 'open').mockResolvedValue(true);
  fireEvent.click(await screen.findByRole('button', { name: /Teapots/ }));
  expect(open).toHaveBeenCalledWith({ view: 'live', liveSessionId: next.id });
});

test('a stream without a name is over, too', async () => {
  // The card falls back to the broadcaster's name only when the title is blank, so finding 'Ben'
  // shows that mapping the row has dropped this title.
  const row = { title: 'Screen share', status: 'ended', broadcaster_display_name: 'Ben' };
  renderInShell(<LiveWatchEndedCard session={mapLiveShareRow(row as LiveShareRow)} onBack={vi.fn()} />);
  await screen.findByText('Ben');
  screen.getByText('This stream is over');
  expect(screen.queryByText(/is live/)).toBeNull();
});

test('whoever has ended their stream reads who still hears and sees them, until they leave the room', () => {
  const roomName = 'community:sky:voice:hall';
  // No isWatching here: this is somebody who takes part in the room, not a mere viewer.
  const roomContext = { communityId: 'sky', channelId: 'hall' };
  const room = createStore<VoiceSessionSnapshot>({ ...idleVoice, status: 'connected', roomName, roomContext });
  // Spreads a real store, so that updates to the room reach the card as they would from the voice
  // session.
  const session = { ...room, service: undefined, open: vi.fn(), start: () => () => undefined };
  // The broadcaster is the person whom the shell takes as signed in; otherwise no line about the
  // room would appear.
  const row = {
    title: 'Kettles',
    broadcaster_user_id: 'linus',
    channel_name: 'Hall',
    livekit_room_name: roomName,
    status: 'ended',
  };
  renderInShell(<LiveWatchEndedCard session={mapLiveShareRow(row as LiveShareRow)} onBack={vi.fn()} />, [
    { name: 'room', provides: [provide(voiceSession, session)] },
  ]);
  const change = (news: Partial<VoiceSessionSnapshot>) => act(() => room.update(now => ({ ...now, ...news })));
  screen.getByText('You’re still in Hall. People there can hear you.');
  change({ cameraEnabled: true });
  screen.getByText('You’re still in Hall. People there can hear and see you.');
  // Muted and without a camera, only the presence itself is left to tell, yet the button to leave
  // stays.
  change({ muted: true, cameraEnabled: false });
  screen.getByText('You’re still in Hall.');
  screen.getByRole('button', { name: 'Leave voice room' });
  // Idle means no room at all, so both the line and the button have to go.
  change(idleVoice);
  expect(screen.queryByText(/still in/)).toBeNull();
  expect(screen.queryByRole('button', { name: 'Leave voice room' })).toBeNull();
});
