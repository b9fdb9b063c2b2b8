import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { provide } from '#shell/kernel/service.ts';
import { createShell } from '#shell/start/createShell.ts';
import { voiceSession } from '#voice/session/voiceSession.ts';
import { idleVoice, type VoiceParticipant } from '#voice/session/voiceSnapshot.ts';
import { lendRoom } from './lendRoom.ts';

test('small windows know who is in the room, and hear nothing of what they do not show', () => {
  const voice = createStore(idleVoice);
  const session = { ...voice, service: undefined, open: () => Promise.reject(), start: () => async () => {} };
  const provides = [provide(voiceSession, session)];
  const room = lendRoom(createShell({ features: [{ name: 'voice', provides }], userId: 'elif', report: vi.fn() }));
  expect(room.getSnapshot()).toBeNull();
  const talk = (connectionQuality: 'good' | 'poor', isSpeaking: boolean) => {
    const mira = { identity: 'mira', name: 'Mira', isLocal: false, isSpeaking, isMicrophoneEnabled: true };
    voice.set({
      ...idleVoice,
      status: 'connected',
      participants: [{ ...mira, connectionQuality } as VoiceParticipant],
    });
    return room.getSnapshot();
  };
  const before = talk('good', false);
  expect(before).toMatchObject({ name: 'Mira', people: [{ userId: 'mira', isSpeaking: false }] });
  expect(talk('poor', false)).toBe(before);
  expect(talk('poor', true)).toMatchObject({ people: [{ isSpeaking: true }] });
});
