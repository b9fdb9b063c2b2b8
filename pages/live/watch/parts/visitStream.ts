import { isLiveBroadcastRoomForSession } from '#voice/credentials/roomNames.ts';
import { hasRoom } from '#voice/rooms/isInRoom.ts';
import type { VoiceJoinRequest } from '#voice/session/voiceRequests.ts';
import type { VoiceSession } from '#voice/session/voiceSession.ts';
import type { LiveScreenShareService } from '../../shares/liveScreenShareService.ts';
import type { LiveShareSession } from '../../shares/liveShare.ts';
import type { LiveQueueEntry, LiveViewerAdmission } from '../liveAdmission.ts';
import { isWatchAdmissionErrorCode } from '../liveWatchModel.ts';
import type { Alarm } from './alarm.ts';
import { waitForPlace } from './waitForPlace.ts';
import { isInStreamRoom } from './watchFacts.ts';

export interface VisitNeeds {
  readonly voice: Pick<VoiceSession, 'getSnapshot' | 'open'>;
  readonly shares: Pick<LiveScreenShareService, 'heartbeatViewer' | 'leaveAsViewer'>;
  readonly admission: Pick<LiveViewerAdmission, 'join' | 'read'>;
}

export interface Visit {
  readonly session: LiveShareSession;
  readonly signal: AbortSignal;
  readonly alarm: Alarm;
  /** Whoever is in another room is asked first. Answers whether they have left it. */
  leaveOtherRoom(): Promise<boolean>;
  /** While the person is about to leave the line, nobody asks for their place. */
  untilDecided(): Promise<unknown>;
  getVolume(): number;
  onQueue(entry: LiveQueueEntry): void;
  onCount(viewers: number): void;
  /** They got in by a seat that was kept for them. */
  onReservedSeat(): void;
  onEntered(applyVolume: (volume: number) => void): void;
}

const heartbeat = 20_000;
const reservedSeat = 'RODOZOD_RESERVED_SEAT';

/**
 * Brings somebody to a stream and stays until `signal` ends it. Whatever happens, it leaves the room that it entered and
 * gives the place back before it answers: undefined, or the code of what went wrong.
 */
export async function visitStream({ voice, shares, admission }: VisitNeeds, visit: Visit): Promise<string | undefined> {
  const { session, signal, alarm } = visit;
  const { id, broadcasterUserId } = session;
  const gone = new Promise<void>(done => signal.addEventListener('abort', () => done()));
  const service = await voice.open();
  const isThere = () => isInStreamRoom(voice.getSnapshot(), session);
  const wasThere = isThere();
  // There is one room at a time: to enter this one ends any other.
  const isFree = async () => isThere() || !hasRoom(voice.getSnapshot()) || visit.leaveOtherRoom();
  const applyVolume = (volume: number) =>
    service.setStreamVolume({ volume, onlyScreenOf: wasThere ? broadcasterUserId : undefined });

  if (signal.aborted || !(await isFree()) || signal.aborted) return undefined;
  const place = await waitForPlace({ ...visit, id, admission });
  if (!place) return undefined;
  if ('refusal' in place) return place.refusal;
  try {
    // Who has waited may have begun to talk elsewhere.
    if (signal.aborted || !(await isFree()) || signal.aborted) return undefined;
    visit.onCount(place.viewerCount);
    if (place.admissionReason === reservedSeat) visit.onReservedSeat();
    // Before the first sound.
    applyVolume(visit.getVolume());
    const answer = isThere() ? undefined : await service.join(describeRoom(session));
    if (signal.aborted) return undefined;
    if (answer && !answer.ok) return answer.error.code;
    visit.onEntered(applyVolume);
    for (;;) {
      await alarm.wait(heartbeat);
      if (signal.aborted) return undefined;
      // Whoever goes doesn't stay in the room until a slow answer arrives.
      const viewers = await Promise.race([shares.heartbeatViewer(id), gone]);
      if (signal.aborted || !viewers) return undefined;
      if (viewers.ok) visit.onCount(viewers.data);
      else if (isWatchAdmissionErrorCode(viewers.error.code)) return viewers.error.code;
    }
  } finally {
    service.setStreamVolume(null);
    // Who has come to talk meanwhile, or is about to, stays.
    if (!wasThere && isThere() && voice.getSnapshot().roomContext?.isWatching) await service.leave();
    await shares.leaveAsViewer(id);
  }
}

function describeRoom(session: LiveShareSession): VoiceJoinRequest {
  const { id, communityId, communityName, channelId, channelName, livekitRoomName: roomName } = session;
  return {
    communityId,
    communityName,
    channelId,
    channelName,
    roomName,
    intent: 'watch',
    liveSessionId: id,
    muted: true,
    cameraEnabled: false,
    ...(isLiveBroadcastRoomForSession(roomName, id) && { watchBroadcasterIdentity: session.broadcasterUserId }),
  };
}
