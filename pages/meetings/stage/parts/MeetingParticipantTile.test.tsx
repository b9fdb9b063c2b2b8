import { screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { standIn } from '#shell/start/standIn.ts';
import { idleMeeting, type MeetingParticipant } from '../../model/meetingSessionSnapshot.ts';
import { meetingSession } from '../../session/meetingSession.ts';
import { MeetingParticipantTile } from './MeetingParticipantTile.tsx';

const grace = {
  id: 'seat',
  identity: 'grace',
  displayName: 'Grace',
  role: 'host',
  isLocal: false,
  isSpeaking: true,
  microphoneEnabled: true,
  cameraEnabled: false,
  screenSharing: true,
  connectionQuality: 'good',
  presence: 'connected',
} as MeetingParticipant;
const hand = { participantId: 'seat', handRaised: true } as never;

test.each([
  [
    {},
    'HostGood',
    'Grace, Host, Speaking, Microphone on, Camera off, Hand raised, place 1, Sharing screen, Connection quality: Good, Connected',
  ],
  [
    {
      microphoneEnabled: false,
      cameraEnabled: true,
      connectionQuality: 'good' as const,
      presence: 'reconnecting' as const,
    },
    'HostReconnecting',
    'Grace, Host, Microphone muted, Camera on, Hand raised, place 1, Sharing screen, Connection quality: Good, Reconnecting',
  ],
])('whoever can’t see a tile hears all that it shows: %j', (change, detail, words) => {
  const meeting = createStore({ ...idleMeeting, participants: [{ ...grace, ...change }], hands: [hand] });
  renderInShell(<MeetingParticipantTile identity="grace" />, [
    { name: 'meeting', provides: [standIn(meetingSession, meeting)] },
  ]);
  screen.getByRole('article', { name: words });
  expect(document.querySelector('.meetings-tile-detail')?.textContent).toBe(detail);
});
