import type { ConnectionQuality, Participant, Room } from 'livekit-client';
import { hasMembers } from '#core/values/hasMembers.ts';
import type { QualityWord, VoiceParticipant } from '../../voiceSnapshot.ts';
import type { RoomPart } from '../roomPart.ts';
import type { VoiceState } from '../state.ts';

/** A participant who is back so soon had only lost the connection, or has a fresh credential. */
const shortAbsence = 1500;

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
  /** Where everybody stands in the list. Those who are away for a moment keep their place. */
  const places = new Set<string>();
  const speakers = new Set<string>();
  const qualities = new Map<string, QualityWord>();
  /** Those who have just gone, until that is heard. */
  const farewells = new Map<string, ReturnType<typeof setTimeout>>();

  const describe = (participant: Participant): VoiceParticipant => ({
    identity: participant.identity,
    name: participant.name || participant.identity,
    isLocal: participant === state.room?.localParticipant,
    isSpeaking: speakers.has(participant.identity),
    isMicrophoneEnabled: participant.isMicrophoneEnabled,
    isCameraEnabled: participant.isCameraEnabled,
    connectionQuality: qualities.get(participant.identity) ?? 'unknown',
  });

  function noteQuality(room: Room, { identity }: Participant, quality: `${ConnectionQuality}`) {
    const word = quality === 'lost' ? 'poor' : quality;
    qualities.set(identity, word);
    if (identity === room.localParticipant.identity) state.publish({ connectionQuality: word });
  }

  function refresh(room: Room) {
    if (state.room !== room) return;
    const before = state.getSnapshot();
    const known = new Map([...before.participants, ...before.watchers].map(person => [person.identity, person]));
    // Whom several windows show as the same person counts once.
    const people = new Map(
      [room.localParticipant, ...room.remoteParticipants.values()].map(one => [one.identity, one]),
    );
    // Who is as before stays the same object, so that only what changed is drawn anew.
    const reuse = (now: VoiceParticipant) => {
      const last = known.get(now.identity);
      return last && hasMembers(last, now) ? last : now;
    };
    for (const [identity, one] of people) isWatcher(one) ? places.delete(identity) : places.add(identity);
    const participants = [...places].flatMap(identity => {
      const here = people.get(identity);
      const last = known.get(identity);
      if (here) return reuse(describe(here));
      return last ? reuse({ ...last, isSpeaking: false }) : [];
    });
    const watchers = [...people.values()].filter(isWatcher).map(one => reuse(describe(one)));
    if (hasChanged(before.participants, participants)) state.publish({ participants });
    if (hasChanged(before.watchers, watchers)) state.publish({ watchers });
  }

  return {
    follow(room) {
      for (const change of changes) room.on(change, () => refresh(room));
      room.on('participantConnected', participant => {
        const { identity } = participant;
        clearTimeout(farewells.get(identity));
        const isBack = farewells.delete(identity);
        if (!isBack && !isWatcher(participant)) chimes.playJoin();
        refresh(room);
      });
      room.on('participantDisconnected', participant => {
        const { identity } = participant;
        speakers.delete(identity);
        qualities.delete(identity);
        const waitForReturn = () => farewells.set(identity, setTimeout(sayGoodbye, shortAbsence));
        function sayGoodbye() {
          // Without a connection everybody seems to have gone.
          if (`${room.state}` !== 'connected') waitForReturn();
          else if (farewells.delete(identity)) {
            chimes.playLeave();
            places.delete(identity);
            refresh(room);
          }
        }
        if (isWatcher(participant)) places.delete(identity);
        else waitForReturn();
        refresh(room);
      });
      room.on('activeSpeakersChanged', active => {
        speakers.clear();
        for (const { identity } of active) speakers.add(identity);
        refresh(room);
      });
      room.on('connectionQualityChanged', (quality, participant) => {
        noteQuality(room, participant, quality);
        refresh(room);
      });
    },
    enter(room) {
      const { localParticipant, remoteParticipants } = room;
      const isHere = (identity: string) => identity === localParticipant.identity || remoteParticipants.has(identity);
      for (const identity of places) if (!isHere(identity)) places.delete(identity);
      // The client doesn't tell what it has heard while it was still connecting.
      for (const one of [localParticipant, ...remoteParticipants.values()])
        noteQuality(room, one, one.connectionQuality);
      refresh(room);
    },
    release() {
      for (const farewell of farewells.values()) clearTimeout(farewell);
      farewells.clear();
      speakers.clear();
      qualities.clear();
      state.publish({ connectionQuality: 'unknown' });
      // Whoever gets a fresh credential is back in the same room in a moment.
      const isReplaced = state.isEntering && state.getSnapshot().status === 'reconnecting';
      if (isReplaced) return;
      places.clear();
      state.publish({ participants: [], watchers: [] });
    },
  };
}

/** Who may not speak can still raise a hand. Whoever may send nothing at all has come for a stream. */
const isWatcher = ({ permissions, isLocal }: Participant): boolean =>
  !isLocal && permissions !== undefined && !permissions.canPublish && !permissions.canPublishData;

const hasChanged = (before: readonly VoiceParticipant[], now: readonly VoiceParticipant[]): boolean =>
  now.length !== before.length || now.some((one, at) => one !== before[at]);
