import { hasRoom } from '#voice/rooms/isInRoom.ts';
import type { VoiceMediaTrack, VoiceParticipant, VoiceSessionSnapshot } from '#voice/session/voiceSnapshot.ts';
import { isEndedLiveStatus } from '../../shares/liveScreenShareLiveness.ts';
import type { LiveShareSession } from '../../shares/liveShare.ts';
import type { LiveQueueEntry } from '../liveAdmission.ts';
import {
  deriveWatchPhase,
  findBroadcasterCamera,
  findBroadcasterScreenShare,
  isBlockedWatchPhase,
  type LiveWatchPhase,
} from '../liveWatchModel.ts';

/** What is known of somebody's visit to a stream, besides what the voice session tells. */
export interface WatchFacts {
  readonly session: LiveShareSession | null;
  readonly hadAccess: boolean;
  readonly loadErrorCode: string | null;
  readonly joinErrorCode: string | null;
  readonly queue: LiveQueueEntry | null;
  /** Whether the person has come to the stream's room. */
  readonly hasEntered: boolean;
  /** Whether a seat was kept for them. */
  readonly hasReservedSeat: boolean;
  /** Rises when an ad break may have begun or ended. */
  readonly adRevision: number;
}

export const nothingKnown: WatchFacts = {
  session: null,
  hadAccess: false,
  loadErrorCode: null,
  joinErrorCode: null,
  queue: null,
  hasEntered: false,
  hasReservedSeat: false,
  adRevision: 0,
};

/** What a screen shows of it. */
export interface LiveWatch
  extends Pick<WatchFacts, 'session' | 'queue' | 'joinErrorCode' | 'adRevision'>,
    Partial<Pick<WatchFacts, 'hasReservedSeat'>> {
  readonly phase: LiveWatchPhase;
  readonly screen: VoiceMediaTrack | null;
  readonly camera: VoiceMediaTrack | null;
  /** Nothing but the connection was missing: with it the person can go on watching. */
  readonly isCutOff?: boolean;
  /** The broadcaster has a poor connection: nothing that the person does makes the picture better. */
  readonly isSentPoorly?: boolean;
}

export const isInStreamRoom = (voice: VoiceSessionSnapshot, session: Pick<LiveShareSession, 'livekitRoomName'>) =>
  hasRoom(voice) && voice.roomName === session.livekitRoomName;

/** Whoever looks at their own stream sees what they show. */
const findScreen = (screens: readonly VoiceMediaTrack[], broadcasterId: string): VoiceMediaTrack | null =>
  findBroadcasterScreenShare(screens, broadcasterId) ??
  screens.find(({ isLocal, participantIdentity }) => isLocal && participantIdentity === broadcasterId) ??
  null;

const lossesOfConnection: readonly unknown[] = ['NETWORK', 'VOICE_CONNECTION_FAILED'];

export function describeWatch(facts: WatchFacts, voice: VoiceSessionSnapshot): LiveWatch {
  const { session, queue, joinErrorCode, loadErrorCode, hadAccess, hasEntered, adRevision } = facts;
  const isThere = hasEntered && session !== null && isInStreamRoom(voice, session);
  const screen = isThere ? findScreen(voice.screenShares, session.broadcasterUserId) : null;
  // Until the person has come to this room, the session may still tell of another one.
  const phase = deriveWatchPhase({
    loadErrorCode: loadErrorCode ?? joinErrorCode,
    session,
    hadAccess,
    voiceStatus: isThere ? voice.status : hasEntered ? 'disconnected' : 'connecting',
    hasTrack: screen !== null,
    sessionEndedLocally: session !== null && isEndedLiveStatus(session.status),
  });
  const isShown = !isBlockedWatchPhase(phase);
  const isPoor = ({ identity, connectionQuality }: VoiceParticipant) =>
    identity === session?.broadcasterUserId && connectionQuality === 'poor';
  return {
    session,
    queue,
    joinErrorCode,
    phase,
    adRevision,
    hasReservedSeat: facts.hasReservedSeat,
    isCutOff: phase === 'error' && lossesOfConnection.includes(loadErrorCode ?? joinErrorCode ?? voice.errorCode),
    isSentPoorly: isThere && voice.participants.some(isPoor),
    screen: isShown ? screen : null,
    camera: isThere && isShown ? findBroadcasterCamera(voice.cameraTracks, session.broadcasterUserId) : null,
  };
}
