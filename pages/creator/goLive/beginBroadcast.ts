import { loggingService } from '#core/logging/loggingService.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { PreparedBroadcast } from '#live/broadcast/preparedBroadcast.ts';
import type { LiveScreenShareService } from '#live/shares/liveScreenShareService.ts';
import type { LiveShareSession } from '#live/shares/liveShare.ts';
import type { OpenedScreen } from '#voice/capture/openScreen.ts';
import type { ScreenCaptureOptions, ScreenTarget } from '#voice/capture/screenProfiles.ts';
import { buildVoiceRoomName, isLiveBroadcastRoomForSession } from '#voice/credentials/roomNames.ts';
import type { VoiceSession } from '#voice/session/voiceSession.ts';
import type { OwnBroadcasts, WantedBroadcast } from './ownBroadcasts.ts';

export interface PreparedScreen {
  readonly sourceId: string;
  readonly target: ScreenTarget;
  readonly label: string;
  readonly options: Partial<Pick<ScreenCaptureOptions, 'content' | 'frameRate' | 'includeAudio'>>;
  readonly opened: OpenedScreen;
}

/** All that somebody has chosen before they go live. */
export interface BroadcastPlan {
  readonly request: WantedBroadcast;
  readonly communityName: string;
  readonly channelName: string;
  readonly screen: PreparedScreen;
  /** Read only when it counts, as is the camera: people may think better of both while their stream begins. */
  readonly isMuted: boolean;
  /** Undefined for those who don't want to be seen. */
  readonly cameraDeviceId: string | undefined;
}

interface Needs {
  readonly voice: Pick<VoiceSession, 'getSnapshot' | 'open'>;
  readonly sessions: OwnBroadcasts;
  readonly shares: Pick<LiveScreenShareService, 'requiresEconomyQuality'>;
  readonly prepared: {
    enter(broadcast: PreparedBroadcast): boolean;
    keepAlive(broadcast: PreparedBroadcast): Promise<void>;
  };
  /** The camera can be opened only once on some machines, and the person has looked at themselves until now. */
  releaseCamera(): void;
}

export interface BegunBroadcast {
  readonly session: LiveShareSession;
  /** What isn't quite as planned. */
  readonly shortcoming?: 'cameraInRoom' | 'economy';
}

const refusals = {
  check: failure('GO_LIVE_CHECK_FAILED', 'Nobody could say whether this person may broadcast.'),
  forbidden: failure('PUBLISHER_BROADCAST_NOT_ALLOWED', 'This person may not broadcast.'),
  category: failure('LIVE_CATEGORY_TIER_REQUIRED', 'This person may not broadcast to everybody.'),
  screen: failure('GO_LIVE_SCREEN_LOST', 'The screen that was to be shown is gone.'),
  connection: failure('GO_LIVE_FAILED', 'The broadcast could not begin.'),
  cancelled: failure('GO_LIVE_CANCELLED', 'The person has left before the broadcast began.'),
};

export const isShowing = ({ opened }: Pick<PreparedScreen, 'opened'>): boolean =>
  opened.stream.getVideoTracks()[0]?.readyState === 'live';

/**
 * Brings somebody live: others learn of the broadcast only once its picture is in its room. Whatever goes wrong before, or if
 * the person leaves, nothing of it stays.
 */
export async function beginBroadcast(
  needs: Needs,
  plan: BroadcastPlan,
  signal: AbortSignal,
): Promise<ServiceResult<BegunBroadcast>> {
  const { sessions } = needs;
  /** Brings together what the log says of one attempt. */
  const correlationId = crypto.randomUUID();
  const rights = await sessions.getBroadcastDestinations();
  if (signal.aborted) return refusals.cancelled;
  if (!rights.ok) return refusals.check;
  if (!rights.data.allowed) return refusals.forbidden;
  if (plan.request.destination === 'category' && !rights.data.categoryAllowed) return refusals.category;
  if (!isShowing(plan.screen)) return refusals.screen;

  const started = await sessions.startBroadcast(plan.request);
  if (!started.ok) return started;
  const { id, livekitRoomName: roomName } = started.data;
  let answer: ServiceResult<BegunBroadcast> = refusals.connection;
  try {
    answer = signal.aborted ? refusals.cancelled : await show(needs, plan, { id, roomName, correlationId }, signal);
  } catch (error) {
    const reason = error instanceof Error ? error.name : 'unknown';
    loggingService.logWarn('Go Live start crashed', { correlationId, reason }, 'live');
  }
  if (!answer.ok) await takeBack(needs, { id, roomName });
  return answer;
}

async function show(
  { voice, sessions, shares, prepared, releaseCamera }: Needs,
  plan: BroadcastPlan,
  { correlationId, ...broadcast }: PreparedBroadcast & { readonly correlationId: string },
  signal: AbortSignal,
): Promise<ServiceResult<BegunBroadcast>> {
  const { request, communityName, channelName, screen } = plan;
  const { id, roomName } = broadcast;
  const { communityId, channelId } = request;
  const isOwnRoom = isLiveBroadcastRoomForSession(roomName, id);
  if (!isOwnRoom && roomName !== buildVoiceRoomName(communityId, channelId)) return refusals.connection;

  const service = await voice.open();
  const [joined, isEconomy] = await Promise.all([
    service.join({
      communityId,
      communityName,
      channelId,
      channelName,
      roomName,
      intent: 'broadcast',
      liveSessionId: id,
      requestCamera: isOwnRoom,
      muted: plan.isMuted,
      cameraEnabled: false,
    }),
    shares.requiresEconomyQuality(),
  ]);
  if (signal.aborted) return refusals.cancelled;
  if (!joined.ok || !prepared.enter(broadcast)) return refusals.connection;
  if (!isShowing(screen)) return refusals.screen;

  const { sourceId, target, label, options, opened } = screen;
  const quality = { ...options, ...(isEconomy && { serverEconomy: true }) };
  const shown = await service.startScreenShare(sourceId, target, label || request.title, quality, opened);
  if (signal.aborted) return refusals.cancelled;
  if (!shown.ok) {
    loggingService.logWarn('Go Live publish failed', { correlationId, code: shown.error.code }, 'live');
    return refusals.screen;
  }

  const confirmed = await sessions.confirmBroadcast(id);
  if (signal.aborted) return refusals.cancelled;
  // Whoever has left meanwhile doesn't come back.
  if (!confirmed.ok || !prepared.enter(broadcast)) return refusals.connection;
  await prepared.keepAlive(broadcast);
  if (signal.aborted) return refusals.cancelled;

  const session = confirmed.data;
  const { cameraDeviceId } = plan;
  if (cameraDeviceId !== undefined) {
    if (!isOwnRoom) return { ok: true, data: { session, shortcoming: 'cameraInRoom' } };
    releaseCamera();
    // It takes a while, and the room tells if it fails. People see the screen meanwhile.
    void service.setCameraEnabled(true, cameraDeviceId);
  }
  return { ok: true, data: { session, ...(isEconomy && { shortcoming: 'economy' }) } };
}

async function takeBack({ voice, sessions }: Needs, { id, roomName }: PreparedBroadcast): Promise<void> {
  if (voice.getSnapshot().roomName === roomName) {
    const service = await voice.open();
    await service.stopScreenShare();
    await service.leave();
  }
  await sessions.abortBroadcast(id);
}
