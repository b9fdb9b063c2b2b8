import type { ServiceFailure } from '#core/values/serviceResult.ts';
import { explainVoiceFailure } from '../explainVoiceFailure.ts';
import type { VoiceStatus } from '../voiceSnapshot.ts';
import type { VoiceState } from './state.ts';

/** Nobody comes back by trying again after these. */
const final = ['VOICE_SESSION_REPLACED', 'VOICE_ACCESS_REVOKED', 'VOICE_ROOM_ENDED'];
export const isFinal = (code: string | null): boolean => code !== null && final.includes(code);

const statuses: Readonly<Record<string, VoiceStatus>> = {
  VOICE_TOKEN_FAILED: 'token_error',
  AUTH_REQUIRED: 'token_error',
  AUTH_INVALID: 'token_error',
  VOICE_MEETING_ROOM: 'permission_denied',
  VOICE_MEMBERSHIP_REQUIRED: 'permission_denied',
  VOICE_CHANNEL_FORBIDDEN: 'permission_denied',
  VOICE_PRIVATE_CHANNEL_FORBIDDEN: 'permission_denied',
};

/** For failures that concern the whole session. Those of a single device leave its status alone. */
export function failVoiceSession({ publish }: Pick<VoiceState, 'publish'>, answer: ServiceFailure): ServiceFailure {
  const { code } = answer.error;
  publish({ status: statuses[code] ?? 'error', errorCode: code, error: explainVoiceFailure(answer.error) });
  return answer;
}
