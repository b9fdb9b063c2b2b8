import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { communityReader } from '#communities/joined/communityServices.ts';
import { sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import { createStore } from '#core/state/store.ts';
import { createShell } from '#shell/start/createShell.ts';
import { standIn } from '#shell/start/standIn.ts';
import * as toasts from '#ui/layers/ToastRegion.tsx';
import { voiceSession } from '../session/voiceSession.ts';
import { idleVoice, type VoiceSessionSnapshot } from '../session/voiceSnapshot.ts';
import { roomNews } from './roomNews.ts';

afterEach(() => void vi.restoreAllMocks());

test('whoever is sent out of a voice room reads which one it was', async () => {
  const say = vi.spyOn(toasts, 'pushToast').mockReturnValue();
  const roomContext = { communityId: 'guild', channelId: 'hall', channelName: 'Hall' };
  const voice = createStore<VoiceSessionSnapshot>(idleVoice);
  const communities = [{ ...sampleCommunity(), currentUserMembershipUserId: 'ada' }];
  const provides = [
    standIn(voiceSession, voice),
    standIn(communityReader, { loadFeedChannelContext: async () => ({ ok: true, communities }) }),
  ];
  const shell = createShell({ features: [{ name: 'rooms', provides }], userId: 'ada', report: vi.fn() });
  onTestFinished(shell.use(roomNews).start());

  voice.set({ ...idleVoice, status: 'connecting', roomContext });
  const error = 'A host removed this participant.';
  voice.set({ ...idleVoice, status: 'disconnected', errorCode: 'VOICE_ACCESS_REVOKED', error });
  await vi.waitFor(() => expect(say).toHaveBeenCalledExactlyOnceWith('You were removed from Hall.', 'error'));
});
