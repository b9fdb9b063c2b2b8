import type { VoiceMediaTrack, VoiceStatus } from '#voice/session/voiceSnapshot.ts';
import { isEndedLiveStatus } from '../shares/liveScreenShareLiveness.ts';
import type { LiveShareSession } from '../shares/liveShare.ts';

export type LiveWatchPhase =
  | 'loading'
  | 'connecting'
  | 'live'
  | 'reconnecting'
  | 'track_unavailable'
  | 'ended'
  | 'error'
  | 'sign_in'
  | 'permission_denied'
  | 'access_removed'
  | 'unavailable'
  | 'gone';

interface Watching {
  /** Why the stream couldn't be read or entered. */
  readonly loadErrorCode?: string | null;
  readonly session?: Pick<LiveShareSession, 'status'> | null;
  /** Of the stream's own room: as long as the person is in another one, it is "idle". */
  readonly voiceStatus: VoiceStatus;
  /** Whether the broadcaster's screen is there. */
  readonly hasTrack: boolean;
  readonly sessionEndedLocally: boolean;
  /** Whether the stream could be read before. */
  readonly hadAccess?: boolean;
}

/** For whom a stream is closed, before and after they have seen it. What isn't here may pass by itself. */
const closed: Readonly<Record<string, readonly [before: LiveWatchPhase, after: LiveWatchPhase]>> = {
  AUTH_REQUIRED: ['sign_in', 'sign_in'],
  LIVE_FORBIDDEN: ['permission_denied', 'access_removed'],
  /** Until the person's age and region are checked. */
  REGIONAL_SAFETY_DENIED: ['permission_denied', 'permission_denied'],
  LIVE_NOT_FOUND: ['unavailable', 'gone'],
  VALIDATION_ERROR: ['unavailable', 'unavailable'],
};
const closedPhases = Object.values(closed).flat();

const phaseOfRoom: Partial<Record<VoiceStatus, LiveWatchPhase>> = {
  reconnecting: 'reconnecting',
  error: 'error',
  disconnected: 'error',
};

export const isWatchAdmissionErrorCode = (code: unknown): boolean =>
  typeof code === 'string' && Object.hasOwn(closed, code);

/** Nothing of the stream may be shown. */
export const isBlockedWatchPhase = (phase: LiveWatchPhase): boolean => closedPhases.includes(phase);

export function deriveWatchPhase(watching: Watching): LiveWatchPhase {
  const { loadErrorCode: code, session, voiceStatus, hasTrack, hadAccess = false } = watching;
  if (code) return isWatchAdmissionErrorCode(code) ? closed[code]![hadAccess ? 1 : 0] : 'error';
  if (!session) return 'loading';
  if (watching.sessionEndedLocally || isEndedLiveStatus(session.status)) return 'ended';
  if (session.status === 'reconnecting') return 'reconnecting';
  if (voiceStatus === 'connected') return hasTrack ? 'live' : 'track_unavailable';
  return phaseOfRoom[voiceStatus] ?? 'connecting';
}

/** Streams have ids of the older versions. */
const sessionId = /^[\da-f]{8}-[\da-f]{4}-[1-5][\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/;

/** Null for what can't be the id of a stream. */
export function normalizeLiveSessionId(given: string | null | undefined): string | null {
  const id = given?.trim().toLowerCase() ?? '';
  return sessionId.test(id) ? id : null;
}

/** Among the screens that are shared in the room. */
export const findBroadcasterScreenShare = (
  tracks: readonly VoiceMediaTrack[],
  broadcasterIdentity: string | null | undefined,
): VoiceMediaTrack | null =>
  tracks.find(({ isLocal, participantIdentity }) => !isLocal && participantIdentity === broadcasterIdentity) ?? null;

/** Among the cameras. */
export const findBroadcasterCamera = findBroadcasterScreenShare;

/** What is stored with a report. People read it in their own language. */
export const LIVE_REPORT_REASONS = {
  inappropriate: 'Inappropriate content',
  harassment: 'Harassment',
  hate: 'Hate speech',
  scam: 'Scams or fraud',
  harmful: 'Harmful or dangerous content',
  copyright: 'Copyright',
  other: 'Other',
} as const;
