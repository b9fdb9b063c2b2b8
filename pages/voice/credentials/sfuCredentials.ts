import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { compatibilityHeaders } from '#core/config/apiCompatibility.ts';
import { emergencyKillSwitches } from '#core/flags/emergencyKillSwitches.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, renameRefusal, type ServiceResult } from '#core/values/serviceResult.ts';
import type { VoiceCredential, VoiceIntent, VoiceTokenRequest } from '../session/voiceRequests.ts';
import { buildGroupCallRoomName, buildVoiceRoomName } from './roomNames.ts';
import { isNewVoiceTokenUsable } from './tokenFreshness.ts';

interface DirectCallRequest {
  readonly conversationId: string;
  readonly callId: string;
  readonly intent?: VoiceIntent;
}

interface GroupCallRequest {
  readonly callId: string;
  readonly mode: 'voice' | 'video';
  readonly userId: string;
}

export interface SfuCredentials {
  fetchToken(request: VoiceTokenRequest): Promise<ServiceResult<VoiceCredential>>;
  fetchDirectToken(request: DirectCallRequest): Promise<ServiceResult<VoiceCredential>>;
  fetchGroupToken(request: GroupCallRequest): Promise<ServiceResult<VoiceCredential>>;
}

const tokenFailed = failure('VOICE_TOKEN_FAILED', 'The backend gave no usable credential for a voice room.');
const notConfigured = failure('VOICE_NOT_CONFIGURED', 'Voice rooms are switched off.');

interface Needs extends Pick<ServiceBackend, 'getClient'> {
  readonly arePaused: () => boolean;
}

/** Asks the backend for admission to rooms. It decides who may enter, what they may send, and under which name. */
export function createSfuCredentials({ getClient, arePaused }: Needs): SfuCredentials {
  async function fetch(body: object, isWanted = (_credential: VoiceCredential) => true) {
    if (arePaused()) return notConfigured;
    const answer = await ask(
      getClient,
      client => client.functions.invoke<unknown>('livekit-token', { body, headers: compatibilityHeaders() }),
      tokenFailed,
      reply => (isUsable(reply) && isWanted(reply) ? reply : undefined),
    );
    return renameRefusal(answer, { DATA_SOURCE_NOT_CONFIGURED: 'VOICE_NOT_CONFIGURED' });
  }

  return {
    async fetchToken({ communityId, channelId, intent = 'voice', liveSessionId, requestCamera, ...request }) {
      const isLive = intent === 'broadcast' || intent === 'watch';
      const roomName = request.roomName ?? (isLive ? undefined : buildVoiceRoomName(communityId, channelId));
      const ofLive = isLive && { liveSessionId, ...(intent === 'broadcast' && requestCamera && { requestCamera }) };
      return fetch(
        { communityId, channelId, intent, ...(roomName && { roomName }), ...ofLive },
        credential => !isLive || !roomName || credential.roomName === roomName,
      );
    },
    fetchDirectToken: ({ conversationId, callId, intent = 'voice' }) => fetch({ conversationId, callId, intent }),
    fetchGroupToken: ({ callId, mode, userId }) =>
      fetch(
        { groupCallId: callId, intent: mode },
        ({ identity, roomName }) => identity === userId && roomName === buildGroupCallRoomName(callId),
      ),
  };
}

function isUsable(reply: unknown): reply is VoiceCredential {
  if (!isRecord(reply)) return false;
  const { token, url, roomName, identity, expiresAt, canPublishAudio, canPublishScreen } = reply;
  const isComplete =
    [token, url, roomName, identity, expiresAt].every(text => typeof text === 'string' && text !== '') &&
    [canPublishAudio, canPublishScreen].every(right => typeof right === 'boolean');
  return isComplete && isNewVoiceTokenUsable(String(token), String(expiresAt));
}

export const sfuCredentials = createSfuCredentials({
  getClient: serviceBackend.getClient,
  arePaused: () => emergencyKillSwitches.isActive('disableVoiceRooms'),
});
