import type { MeetingSessionSnapshot } from '../../model/meetingSessionSnapshot.ts';

const ofPhase = {
  'token-loading': 'connecting',
  connecting: 'connecting',
  waiting: 'waiting',
  disconnected: 'disconnected',
  failed: 'failed',
} as const;

/** Refusals that say all there is to say. */
const ofRefusal = {
  host_denied: 'denied',
  expired: 'expired',
  MEETING_LOCKED: 'locked',
  MEETING_ENDED: 'ended',
  MEETING_SESSION_NOT_FOUND: 'ended',
} as const;

export type JoinStatusWord =
  | (typeof ofPhase)[keyof typeof ofPhase]
  | (typeof ofRefusal)[keyof typeof ofRefusal]
  | 'admitted'
  | 'cancelled'
  | 'removed';

const find = <Word>(words: Readonly<Record<string, Word>>, key: string): Word | undefined =>
  Object.hasOwn(words, key) ? words[key] : undefined;

/** The others go on. */
const lostAlone = {
  VOICE_ACCESS_REVOKED: 'removed',
  VOICE_SESSION_REPLACED: 'removed',
  VOICE_CLOSED: 'disconnected',
} as const;

/** How far somebody is on their way into a meeting. Outside of any it is over, unless only they are out. */
export function findJoinStatus({ phase, waitingEntry, error }: MeetingSessionSnapshot): JoinStatusWord {
  if (phase === 'failed') return find(ofRefusal, error?.providerCode ?? '') ?? 'failed';
  if (phase === 'waiting' && waitingEntry) return waitingEntry.status;
  return find(ofPhase, phase) ?? find(lostAlone, error?.providerCode ?? '') ?? 'ended';
}
