import type { ServiceError } from '#core/values/serviceResult.ts';
import { localizationService } from '#i18n/languages/localizationService.ts';
import type { MessageKey } from '#i18n/locales/messages.ts';
import { explainFailure, pushFailure } from '#shell/notices/socialError.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { voiceText } from './voiceText.ts';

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

/** Why somebody doesn't get into a room, or is no longer in it. */
export function explainVoiceFailure(error: ServiceError): string {
  const text = texts[error.code];
  return text ? voiceText(text) : explainFailure(error, localizationService.getLanguage());
}

/** As `pushFailure`, for those who wanted to talk. */
export function pushVoiceFailure(error: ServiceError): void {
  if (texts[error.code]) pushToast(explainVoiceFailure(error), 'error');
  else pushFailure(error);
}
