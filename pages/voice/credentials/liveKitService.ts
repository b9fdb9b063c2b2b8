import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { compatibilityHeaders } from '#core/config/apiCompatibility.ts';
import { emergencyKillSwitches } from '#core/flags/emergencyKillSwitches.ts';
import { runtimeTelemetry } from '#core/logging/runtimeTelemetry.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { isUuid } from '#core/values/isUuid.ts';
import { failure, renameRefusal, type ServiceResult } from '#core/values/serviceResult.ts';
import type { VoiceCredential, VoiceIntent, VoiceTokenRequest } from '../session/voiceRequests.ts';
import { buildGroupCallRoomName, buildVoiceRoomName } from './roomNames.ts';
import { credentialTime, decodeVoiceTokenClaims, isNewVoiceTokenUsable } from './tokenFreshness.ts';

interface DirectCallTokenRequest {
  readonly conversationId: string;
  readonly callId: string;
  readonly participantName?: string | undefined;
  readonly intent?: VoiceIntent;
}

interface GroupCallRequest {
  readonly callId: string;
  readonly mode: 'voice' | 'video';
  readonly userId: string;
}

export interface LiveKitService {
  fetchToken(request: VoiceTokenRequest): Promise<ServiceResult<VoiceCredential>>;
  fetchDirectToken(request: DirectCallTokenRequest): Promise<ServiceResult<VoiceCredential>>;
  requestGroupCallToken(request: GroupCallRequest): Promise<ServiceResult<VoiceCredential>>;
}

const tokenFailed = failure('VOICE_TOKEN_FAILED', 'The backend gave no usable credential for a voice room.');
/** Of a token that doesn't say when it ends. */
const usualLifetime = 600_000;
/** How the page's own account of its events names whoever asks for a room. */
const publisher = { surface: 'live', role: 'publisher' };
const notConfigured = failure('VOICE_NOT_CONFIGURED', 'Voice rooms are switched off.');

interface Needs extends Pick<ServiceBackend, 'getClient'> {
  readonly arePaused: () => boolean;
}

/** Asks the backend for admission to rooms. It decides who may enter, what they may send, and under which name. */
export function createLiveKitService({ getClient, arePaused }: Needs): LiveKitService {
  async function fetch(
    body: object,
    isWanted = (_credential: VoiceCredential) => true,
    complete = (reply: unknown) => reply,
  ) {
    if (arePaused()) return notConfigured;
    const answer = await ask(
      getClient,
      client => client.functions.invoke<unknown>('livekit-token', { body, headers: compatibilityHeaders() }),
      tokenFailed,
      answer => {
        const reply = complete(answer);
        return isUsable(reply) && isWanted(reply) ? reply : undefined;
      },
    );
    // Nobody has typed anything that they could check: a room that the backend can't make out gives no credential.
    return renameRefusal(answer, {
      DATA_SOURCE_NOT_CONFIGURED: 'VOICE_NOT_CONFIGURED',
      VALIDATION_ERROR: tokenFailed.error.code,
    });
  }

  return {
    async fetchToken({ communityId, channelId, intent = 'voice', liveSessionId, requestCamera, ...request }) {
      const { participantName } = request;
      const isLive = intent === 'broadcast' || intent === 'watch';
      if (isLive && !isUuid(liveSessionId)) return tokenFailed;
      const roomName = request.roomName ?? (isLive ? undefined : buildVoiceRoomName(communityId, channelId));
      const ofLive = isLive && { liveSessionId, ...(intent === 'broadcast' && requestCamera && { requestCamera }) };
      runtimeTelemetry.record({ event: 'token_requested', ...publisher });
      return fetch(
        { communityId, channelId, participantName, intent, ...(roomName && { roomName }), ...ofLive },
        credential => !isLive || !roomName || credential.roomName === roomName,
        noteRefused,
      );
    },
    fetchDirectToken: ({ conversationId, callId, participantName, intent = 'voice' }) =>
      fetch({ conversationId, callId, participantName, intent }),
    requestGroupCallToken: ({ callId, mode, userId }) =>
      fetch(
        { groupCallId: callId, intent: mode },
        ({ identity, roomName }) => identity === userId && roomName === buildGroupCallRoomName(callId),
        completeWayIn,
      ),
  };
}

/**
 * For a group's call the backend may give no more than the way in. Then the token itself says how long it holds, and the
 * media server what people may send.
 */
function completeWayIn(reply: unknown): unknown {
  if (!isRecord(reply)) return reply;
  const { exp } = decodeVoiceTokenClaims(String(reply.token)) ?? {};
  const expiresAt = new Date(exp === undefined ? credentialTime() + usualLifetime : exp * 1_000).toISOString();
  return { expiresAt, canPublishAudio: true, canPublishVideo: true, canPublishScreen: true, ...reply };
}

function noteRefused(reply: unknown): unknown {
  if (!isUsable(reply)) runtimeTelemetry.record({ event: 'token_refused_expired', ...publisher, ok: false });
  return reply;
}

function isCompleteVoiceCredential(reply: unknown): reply is VoiceCredential {
  if (!isRecord(reply)) return false;
  const { token, url, roomName, identity, expiresAt, canPublishAudio, canPublishScreen } = reply;
  return (
    [token, url, roomName, identity, expiresAt].every(text => typeof text === 'string' && text !== '') &&
    [canPublishAudio, canPublishScreen].every(right => typeof right === 'boolean')
  );
}

const isUsable = (reply: unknown): reply is VoiceCredential =>
  isCompleteVoiceCredential(reply) && isNewVoiceTokenUsable(reply.token, reply.expiresAt);

export const liveKitService = createLiveKitService({
  getClient: serviceBackend.getClient,
  arePaused: () => emergencyKillSwitches.isActive('disableVoiceRooms'),
});
