import { failure, type ServiceFailure } from '#core/values/serviceResult.ts';
import type { MessageKey } from '#i18n/locales/messages.ts';
import { voiceText } from '../../voiceText.ts';
import type { VoiceState } from '../state.ts';

type Reason =
  MessageKey<'voice'> extends infer Key ? (Key extends `hdMedia.error.${infer Name}` ? Name : never) : never;

const codes: Partial<Record<Reason, string>> = {
  joinFirst: 'VOICE_ROOM_UNAVAILABLE',
  roleDenied: 'VOICE_PERMISSION_DENIED',
  permissionDenied: 'VOICE_PERMISSION_DENIED',
  oneScreen: 'VOICE_SCREEN_SHARE_CONFLICT',
};

/** Tells the person why their screen isn't shared as they wished. Who has changed their mind knows it already. */
export function failScreenShare({ publish }: Pick<VoiceState, 'publish'>, reason: Reason): ServiceFailure {
  const code = codes[reason] ?? 'VOICE_SCREEN_SHARE_FAILED';
  if (reason !== 'cancelled') {
    // Whoever tries again and fails for the same reason is told again.
    publish({ errorCode: null, error: null });
    publish({ errorCode: code, error: voiceText(`hdMedia.error.${reason}`) });
  }
  return failure(code, reason);
}
