import type { Participant, Room } from 'livekit-client';
import type { QualityWord, VoiceParticipant } from '../../voiceSnapshot.ts';
import type { RoomPart } from '../roomPart.ts';
import type { VoiceState } from '../state.ts';

/** A participant who is back so soon had only lost the connection. */
const shortAbsence = 5000;

const changes = [
  'participantNameChanged',
  'trackMuted',
  'trackUnmuted',
  'trackPublished',
  'trackUnpublished',
  'localTrackPublished',
  'localTrackUnpublished',
] as const;

interface Needs {
  readonly state: VoiceState;
  readonly chimes: { playJoin(): void; playLeave(): void };
}

/** Who is in the room, who speaks, and how well each is connected. */
export function createPeople({ state, chimes }: Needs): RoomPart {
  const speakers = new Set<string>();
  const qualities = new Map<string, QualityWord>();
  const leftAt = new Map<string, number>();

  const describe = (participant: Participant): VoiceParticipant => ({
    identity: participant.identity,
    name: participant.name || participant.identity,
    isLocal: participant === state.room?.localParticipant,
    isSpeaking: speakers.has(participant.identity),
    isMicrophoneEnabled: participant.isMicrophoneEnabled,
    isCameraEnabled: participant.isCameraEnabled,
    connectionQuality: qualities.get(participant.identity) ?? 'unknown',
  });

  function refresh(room: Room) {
    if (state.room !== room) return;
    const known = new Map(state.getSnapshot().participants.map(person => [person.identity, person]));
    // Whom several windows show as the same person counts once.
    const people = new Map(
      [room.localParticipant, ...room.remoteParticipants.values()].map(one => [one.identity, one]),
    );
    // Who is as before stays the same object, so that only what changed is drawn anew.
    const participants = [...people.values()].map(participant => {
      const now = describe(participant);
      const before = known.get(now.identity);
      return before && isSame(before, now) ? before : now;
    });
    const before = state.getSnapshot().participants;
    if (participants.length !== before.length || participants.some((one, at) => one !== before[at])) {
      state.publish({ participants });
    }
  }

  return {
    follow(room) {
      for (const change of changes) room.on(change, () => refresh(room));
      room.on('participantConnected', ({ identity }) => {
        if (Date.now() - (leftAt.get(identity) ?? 0) > shortAbsence) chimes.playJoin();
        refresh(room);
      });
      room.on('participantDisconnected', ({ identity }) => {
        speakers.delete(identity);
        qualities.delete(identity);
        leftAt.set(identity, Date.now());
        chimes.playLeave();
        refresh(room);
      });
      room.on('activeSpeakersChanged', active => {
        speakers.clear();
        for (const { identity } of active) speakers.add(identity);
        refresh(room);
      });
      room.on('connectionQualityChanged', (quality, { identity }) => {
        const word = quality === 'lost' ? 'poor' : quality;
        qualities.set(identity, word as QualityWord);
        if (identity === room.localParticipant.identity) state.publish({ connectionQuality: word as QualityWord });
        refresh(room);
      });
    },
    enter: refresh,
    release() {
      leftAt.clear();
      speakers.clear();
      qualities.clear();
      state.publish({ participants: [], connectionQuality: 'unknown' });
    },
  };
}

const isSame = (one: VoiceParticipant, other: VoiceParticipant) =>
  Object.entries(one).every(([name, value]) => other[name as keyof VoiceParticipant] === value);
