import type { Room, RoomOptions } from 'livekit-client';
import { loggingService } from '#core/logging/loggingService.ts';
import { runtimeTelemetry } from '#core/logging/runtimeTelemetry.ts';
import { failure } from '#core/values/serviceResult.ts';
import { credentialTime, isVoiceTokenUsable } from '../../../credentials/tokenFreshness.ts';
import type { VoiceCredential } from '../../voiceRequests.ts';
import type { RoomPart } from '../roomPart.ts';
import { overtaken, type VoiceResult, type VoiceState, type WayIn } from '../state.ts';
import type { LiveKitRuntime } from './liveKitRuntime.ts';
import type { RoomEnd } from './roomEnd.ts';

export type ConnectVoiceRoom = (
  way: WayIn,
  credential: VoiceCredential,
  signal: AbortSignal,
  /** The person was there a moment ago, and is told so. */
  isReturn: boolean,
) => Promise<VoiceResult>;

interface Needs {
  readonly state: VoiceState;
  readonly parts: readonly RoomPart[];
  readonly end: RoomEnd;
  loadRuntime(): Promise<LiveKitRuntime>;
  createOptions(credential: VoiceCredential): RoomOptions;
  /** Begins to care for the credential of a room that is connected. */
  watchCredential(room: Room, credential: VoiceCredential): void;
}

const connectOptions = { autoSubscribe: true, maxRetries: 4, peerConnectionTimeout: 20_000, websocketTimeout: 15_000 };
/** As the client numbers it: the server didn't accept the credential. */
const refused = 0;

export function createConnectVoiceRoom({ state, parts, end, ...needs }: Needs): ConnectVoiceRoom {
  async function connect(room: Room, { url, token }: VoiceCredential) {
    await room.connect(url, token, connectOptions);
    // Before somebody has clicked anything, sound may have to wait.
    await room.startAudio().catch(error => warn('LiveKit audio playback could not start immediately', error));
  }

  return async (way, credential, signal, isReturn) => {
    const { roomName, token, expiresAt, canPublishAudio, canPublishVideo = false, canPublishScreen } = credential;
    state.publish({
      status: isReturn ? 'reconnecting' : 'connecting',
      roomName,
      roomContext: way.context,
      canSpeak: canPublishAudio,
      canUseCamera: canPublishVideo,
      canShareScreen: false,
      error: null,
      errorCode: null,
    });
    let room: Room | undefined;
    try {
      const runtime = await needs.loadRuntime();
      if (signal.aborted) return overtaken();
      if (!isVoiceTokenUsable(token, expiresAt, credentialTime())) {
        runtimeTelemetry.record({ event: 'token_refused_expired', surface: 'voice', role: 'participant', ok: false });
        return failure('VOICE_TOKEN_FAILED', 'The credential ran out before the room was connected.');
      }
      room = runtime.createRoom(needs.createOptions(credential));
      state.room = room;
      state.intent = credential.intent ?? way.request?.intent ?? 'voice';
      for (const part of parts) part.follow?.(room);
      await connect(room, credential);
      for (const part of parts) {
        if (signal.aborted || state.room !== room) break;
        await part.enter?.(room);
      }
      if (signal.aborted || state.room !== room) {
        await end.teardownRoom(room);
        return overtaken();
      }
      // Who came to talk gets the credential for a screen when they share one.
      const canShareScreen = canPublishScreen || (canPublishAudio && state.intent !== 'screen');
      state.publish({ status: 'connected', ...(way.request && { canShareScreen }) });
      needs.watchCredential(room, credential);
      return state.succeed();
    } catch (error) {
      warn('LiveKit room connection failed', error);
      if (room) await end.teardownRoom(room);
      if (signal.aborted) return overtaken();
      const isRefused = (error as { reason?: unknown }).reason === refused;
      return failure(isRefused ? 'VOICE_TOKEN_FAILED' : 'VOICE_CONNECTION_FAILED', 'A room could not be connected.');
    }
  };
}

/** What the client says of a failure may contain the credential. */
const warn = (message: string, error: unknown) =>
  loggingService.logWarn(message, { reason: error instanceof Error ? error.name : 'unknown' }, 'voice');
