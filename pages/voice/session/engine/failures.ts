import type { ServiceError, ServiceFailure } from '#core/values/serviceResult.ts';
import { localizationService } from '#i18n/languages/localizationService.ts';
import type { MessageKey } from '#i18n/locales/messages.ts';
import { explainFailure } from '#shell/notices/socialError.ts';
import type { VoiceStatus } from '../voiceSnapshot.ts';
import { voiceText } from '../voiceText.ts';
import type { VoiceState } from './state.ts';

const texts: Readonly<Record<string, MessageKey<'voice'>>> = {
  VOICE_CONNECTION_FAILED: 'connection.failed',
  VOICE_TOKEN_FAILED: 'connection.token',
  VOICE_NOT_CONFIGURED: 'connection.unavailable',
  VOICE_ROOM_UNAVAILABLE: 'connection.joinFirst',
  VOICE_PRIVATE_CHANNEL_FORBIDDEN: 'refusal.VOICE_CHANNEL_FORBIDDEN',
  AUTH_REQUIRED: 'connection.session',
  AUTH_INVALID: 'connection.session',
  RATE_LIMITED: 'connection.tooMany',
  VOICE_SESSION_REPLACED: 'connection.replaced',
  VOICE_ACCESS_REVOKED: 'connection.revoked',
  VOICE_ROOM_ENDED: 'connection.ended',
};

/** Nobody comes back by trying again after these. */
const final = ['VOICE_SESSION_REPLACED', 'VOICE_ACCESS_REVOKED', 'VOICE_ROOM_ENDED'];
export const isFinal = (code: string | null): boolean => code !== null && final.includes(code);

export function explainVoiceFailure(error: ServiceError): string {
  const text = texts[error.code];
  return text ? voiceText(text) : explainFailure(error, localizationService.getLanguage());
}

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
