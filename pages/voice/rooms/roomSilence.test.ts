import { afterEach, expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { provide } from '#shell/kernel/service.ts';
import { createShell } from '#shell/start/createShell.ts';
import { buildVoiceRoomName } from '../credentials/roomNames.ts';
import { voiceSession } from '../session/voiceSession.ts';
import { idleVoice, type VoiceSessionSnapshot } from '../session/voiceSnapshot.ts';
import { roomControls } from './roomControls.ts';
import { roomSilence } from './roomSilence.ts';

afterEach(() => void vi.unstubAllGlobals());

const hall: VoiceSessionSnapshot = {
  ...{ ...idleVoice, status: 'connected', canSpeak: true, roomName: buildVoiceRoomName('c', 'hall') },
  roomContext: { communityId: 'c', channelId: 'hall' },
};

test.each<[string, Partial<VoiceSessionSnapshot>, { muted: boolean; deafened: boolean }]>([
  ['has muted themselves', { muted: true }, { muted: true, deafened: false }],
  ['has deafened themselves', { deafened: true }, { muted: false, deafened: true }],
  ['may not speak there', { muted: true, canSpeak: false }, { muted: false, deafened: false }],
  ['lacks a microphone', { muted: true, errorCode: 'VOICE_PERMISSION_DENIED' }, { muted: false, deafened: false }],
  ['is silent in a meeting', { muted: true, roomName: 'meeting' }, { muted: false, deafened: false }],
])('who %s comes into the next room after a restart as they wanted to be', async (_, state, expected) => {
  const items = new Map<string, string>();
  const setItem = (key: string, text: string) => items.set(key, text);
  vi.stubGlobal('localStorage', { getItem: (key: string) => items.get(key) ?? null, setItem });
  const join = vi.fn();
  function start() {
    const voice = createStore(idleVoice);
    const session = { ...voice, service: undefined, open: async () => ({ join }), start: () => undefined };
    const features = [{ name: 'voice', keeps: [roomSilence], provides: [provide(voiceSession, session as never)] }];
    const shell = createShell({ features, userId: 'ada', report: vi.fn() });
    shell.start();
    return { voice, join: () => shell.use(roomControls).join({ id: 'c', name: 'C' }, { id: 'attic', name: 'Attic' }) };
  }
  const { voice } = start();
  voice.set(hall);
  voice.set({ ...hall, ...state });
  voice.set(idleVoice);

  await start().join();
  expect(join).toHaveBeenCalledWith(expect.objectContaining(expected));
});
