import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { communityReader } from '#communities/joined/communityServices.ts';
import { sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import { createStore } from '#core/state/store.ts';
import { createShell } from '#shell/start/createShell.ts';
import { standIn } from '#shell/start/standIn.ts';
import * as toasts from '#ui/layers/ToastRegion.tsx';
import { buildGroupCallRoomName } from '../credentials/roomNames.ts';
import { voiceSession } from '../session/voiceSession.ts';
import { idleVoice, type VoiceSessionSnapshot } from '../session/voiceSnapshot.ts';
import { roomNews } from './roomNews.ts';

afterEach(() => void vi.restoreAllMocks());

const error = 'A host removed this participant.';
const sentOut = { ...idleVoice, status: 'disconnected', errorCode: 'VOICE_ACCESS_REVOKED', error } as const;

test.each([
  [
    'a voice room',
    { communityId: 'guild', channelName: 'Hall' },
    'community:guild:voice:hall',
    ['You were removed from Hall.'],
  ],
  [
    'a meeting to which they came as a guest',
    { communityId: 'guild', communityName: 'Guild', channelName: 'Weekly', meetingRoomId: 'weekly' },
    'meeting:weekly',
    ['You were removed from Weekly.'],
  ],
  ['a call between two', { communityId: '' }, 'direct-call:one', [error]],
  ['a group, which tells it itself,', { communityId: '' }, buildGroupCallRoomName('one'), []],
])('whoever is sent out of %s reads what has happened', async (_, place, roomName, told) => {
  const say = vi.spyOn(toasts, 'pushToast').mockReturnValue();
  const voice = createStore<VoiceSessionSnapshot>(idleVoice);
  const communities = [
    { ...sampleCommunity(), ...(!('meetingRoomId' in place) && { currentUserMembershipUserId: 'ada' }) },
  ];
  const provides = [
    standIn(voiceSession, voice),
    standIn(communityReader, { loadFeedChannelContext: async () => ({ ok: true, communities }) }),
  ];
  const shell = createShell({ features: [{ name: 'rooms', provides }], userId: 'ada', report: vi.fn() });
  onTestFinished(shell.use(roomNews).start());

  voice.set({ ...idleVoice, status: 'connecting', roomName, roomContext: { channelId: 'hall', ...place } });
  voice.set(sentOut);
  await vi.waitFor(() => expect(say.mock.calls).toEqual(told.map(text => [text, 'error'])));
});
