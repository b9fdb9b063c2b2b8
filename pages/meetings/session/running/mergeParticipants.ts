import { hasMembers } from '#core/values/hasMembers.ts';
import type { VoiceParticipant, VoiceSessionSnapshot } from '#voice/session/voiceSnapshot.ts';
import type { MeetingParticipant } from '../../model/meetingSessionSnapshot.ts';
import type { MeetingRole } from '../../model/roles.ts';

/** What the backend knows of somebody in a meeting. */
export interface MeetingParticipantRecord {
  readonly participantId: string;
  readonly identity: string;
  readonly userId: string | null;
  readonly displayName: string;
  readonly username: string | null;
  readonly avatarUrl: string | null;
  readonly role: MeetingRole;
  readonly communityRole: string | null;
  readonly screenShareAllowed: boolean;
  readonly isReconnecting: boolean;
}

interface Sources {
  readonly before: readonly MeetingParticipant[];
  readonly voice: Pick<VoiceSessionSnapshot, 'participants' | 'cameraTracks' | 'screenShares' | 'waitingScreens'>;
  readonly records: readonly MeetingParticipantRecord[];
  /** Of the person themselves, as their credential says it. */
  readonly ownRole: MeetingRole;
}

/**
 * The media server decides who is there, the backend who they are. Everybody keeps the place where they first appeared,
 * and whoever is as before stays the same object, so that only what changed is drawn anew.
 */
export function mergeParticipants({ before, voice, records, ownRole }: Sources): readonly MeetingParticipant[] {
  const recordOf = new Map(records.map(record => [record.identity, record]));
  const knownOf = new Map(before.map(person => [person.identity, person]));
  const sharers = new Set([...voice.screenShares, ...voice.waitingScreens].map(screen => screen.participantIdentity));
  const describe = (person: VoiceParticipant): MeetingParticipant => {
    const { identity, isLocal } = person;
    const record = recordOf.get(identity);
    return {
      id: record?.participantId ?? `provider:${identity}`,
      identity,
      userId: record?.userId ?? null,
      displayName: record?.displayName ?? person.name,
      username: record?.username ?? null,
      avatarUrl: record?.avatarUrl ?? null,
      role: record?.role ?? (isLocal ? ownRole : 'participant'),
      communityRole: record?.communityRole ?? null,
      isLocal,
      isSpeaking: person.isSpeaking,
      microphoneEnabled: person.isMicrophoneEnabled,
      cameraEnabled: person.isCameraEnabled,
      cameraStream: voice.cameraTracks.find(track => track.participantIdentity === identity)?.stream ?? null,
      screenSharing: sharers.has(identity),
      screenShareAllowed: record?.screenShareAllowed ?? true,
      connectionQuality: person.connectionQuality,
      presence: record?.isReconnecting ? 'reconnecting' : 'connected',
    };
  };
  const present = new Map(voice.participants.map(person => [person.identity, person]));
  const order = new Set([...knownOf.keys(), ...present.keys()].filter(identity => present.has(identity)));
  const merged = [...order].map(identity => {
    const now = describe(present.get(identity)!);
    const known = knownOf.get(identity);
    return known && hasMembers(known, now) ? known : now;
  });
  const isAsBefore = merged.length === before.length && merged.every((person, at) => person === before[at]);
  return isAsBefore ? before : merged;
}
