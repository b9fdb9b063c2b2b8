import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { recordedStreams } from '#live/recording/recordedStreams.ts';
import { provide } from '#shell/kernel/service.ts';
import { createShell } from '#shell/start/createShell.ts';
import { standIn } from '#shell/start/standIn.ts';
import { type OwnCall, ownCall } from '#voice/calls/ownCall.ts';
import { callInvitations } from '#voice/ringing/callInvitations.ts';
import { callPresentation } from '#voice/ringing/callPresentation.ts';
import { voiceSession } from '#voice/session/voiceSession.ts';
import { idleVoice, type VoiceParticipant } from '#voice/session/voiceSnapshot.ts';
import { lendRoom } from './lendRoom.ts';

test('small windows know who is in the room, and hear nothing of what they do not show', () => {
  const voice = createStore(idleVoice);
  const session = { ...voice, service: undefined, open: () => Promise.reject(), start: () => async () => {} };
  const call = createStore<OwnCall | undefined>({
    name: 'Mira',
    other: undefined,
    group: undefined,
    type: 'voice',
    place: { conversationId: 'quay' },
    since: Date.parse('2026-05-04T10:00:00Z'),
    isInRoom: true,
    isAlone: false,
    isOutgoing: true,
  });
  const recorded = createStore({});
  const leave = vi.fn();
  const cancel = vi.fn();
  const target = { id: 'emre', name: 'Emre' };
  const outgoing = { status: 'ringing', target, room: { kind: 'direct', conversationId: 'pier' } };
  const provides = [
    provide(voiceSession, session),
    provide(ownCall, { ...call, rejoin: vi.fn(), leave }),
    standIn(callPresentation, createStore({ incoming: null, outgoing })),
    standIn(callInvitations, { cancel }),
    standIn(recordedStreams, recorded),
  ];
  const room = lendRoom(createShell({ features: [{ name: 'voice', provides }], userId: 'elif', report: vi.fn() }));
  expect(room.getSnapshot()).toBeNull();
  const talk = (connectionQuality: 'good' | 'poor', isSpeaking: boolean) => {
    const mira = { identity: 'mira', name: 'Mira', isLocal: false, isSpeaking, isMicrophoneEnabled: true };
    voice.set({
      ...idleVoice,
      status: 'connected',
      roomContext: { communityId: '', channelId: '' },
      participants: [{ ...mira, connectionQuality } as VoiceParticipant],
    });
    return room.getSnapshot();
  };
  const before = talk('good', false);
  expect(before).toMatchObject({ id: 'quay', name: 'Mira', people: [{ userId: 'mira', isSpeaking: false }] });
  expect(talk('poor', false)).toBe(before);
  expect(talk('poor', true)).toMatchObject({ people: [{ isSpeaking: true }], isRecorded: false });
  recorded.set({ mira: 'stream' });
  expect(room.getSnapshot()).toMatchObject({ isRecorded: true });
  const share = { id: 'remote:mira:screen', participantIdentity: 'mira', participantName: 'Mira', isLocal: false };
  const showScreen = (streamId: string) => {
    const stream = { id: streamId } as MediaStream;
    voice.update(now => ({ ...now, screenShares: [{ ...share, stream }] }));
    return room.getSnapshot()?.pictures[0]?.id;
  };
  // A minimised window hears only of the last change, and has to notice that its picture has ended.
  expect(showScreen('by the next connection')).not.toBe(showScreen('by the first connection'));
  room.actions.control('leave');
  expect(leave).toHaveBeenCalledOnce();
  // Until somebody answers there is no call yet, only its room.
  call.set(undefined);
  expect(room.getSnapshot()).toMatchObject({ id: 'pier', name: 'Emre' });
  room.actions.control('leave');
  expect(cancel).toHaveBeenCalledOnce();
  const roomContext = { communityId: 'town', channelId: 'stage', channelName: 'Stage', isBroadcasting: true } as const;
  voice.update(now => ({ ...now, roomContext }));
  expect(room.getSnapshot()).toMatchObject({ name: 'You’re live · Stage' });
});
