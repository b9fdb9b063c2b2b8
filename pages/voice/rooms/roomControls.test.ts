import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { createShell } from '#shell/start/createShell.ts';
import { standIn } from '#shell/start/standIn.ts';
import * as toasts from '#ui/layers/ToastRegion.tsx';
import type { VoiceCredential } from '../session/voiceRequests.ts';
import { voiceSession } from '../session/voiceSession.ts';
import { idleVoice, type VoiceSessionSnapshot } from '../session/voiceSnapshot.ts';
import { roomControls } from './roomControls.ts';

test.each([
  ['was given the right to speak since they came is heard', true],
  ['may still only listen reads so, and stays connected as they are', false],
])('whoever presses the microphone and %s', async (_, canPublishAudio) => {
  const say = vi.spyOn(toasts, 'pushToast');
  const roomContext = { communityId: 'c', channelId: 'hall' };
  const voice = createStore<VoiceSessionSnapshot>({ ...idleVoice, status: 'connected', muted: true, roomContext });
  const connectAnew = vi.fn(() => voice.update(now => ({ ...now, canSpeak: true })));
  const setMuted = vi.fn();
  const service = {
    setMuted,
    async refreshAuthorization(isWanted: (credential: VoiceCredential) => boolean) {
      if (isWanted({ canPublishAudio } as VoiceCredential)) connectAnew();
    },
  };
  const provides = [standIn(voiceSession, { ...voice, service: service as never })];
  const shell = createShell({ features: [{ name: 'voice', provides }], userId: 'ada', report: vi.fn() });
  shell.use(roomControls).toggleMute();
  await vi.waitFor(() => expect([...setMuted.mock.calls, ...say.mock.calls]).toHaveLength(1));
  expect([setMuted.mock.calls, connectAnew.mock.calls.length]).toEqual(canPublishAudio ? [[[false]], 1] : [[], 0]);
  say.mockRestore();
});
