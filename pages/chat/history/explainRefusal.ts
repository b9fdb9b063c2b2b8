import { localizationService } from '#i18n/languages/localizationService.ts';
import { accountCenterAction } from '#shell/notices/accountCenterAction.ts';
import { explainFailure, socialErrorKey } from '#shell/notices/socialError.ts';
import { sendFailureClassifier } from './sendFailure.ts';

/** The same would be refused again, for a reason that has words of its own. */
export const hopelessRefusals: ReadonlySet<string> = new Set([
  'CHANNEL_EMOJI_LOCKED',
  'FILE_LOST',
  'PICTURE_TOO_LARGE',
  'REGIONAL_SAFETY_DENIED',
  'UPLOAD_INVALID_TYPE',
  'UPLOAD_TOO_LARGE',
  'VALIDATION_ERROR',
]);

/** Somebody who is timed out is refused like this, and may write again later. Not every backend tells them of it. */
export const isRefusedForNow = (code: string): boolean => code === 'MESSAGE_SEND_FORBIDDEN';

/** Why a message wasn't taken, in the reader's words, and what leads on if anything does. */
export function explainRefusal(code: string) {
  const failure = { actionType: 'sendMessage', errorCode: code, browserOnline: true };
  const { code: reason, userMessage } = sendFailureClassifier.classify(failure);
  const hasOwnWords = reason === 'unknown' || hopelessRefusals.has(code) || isRefusedForNow(code);
  return {
    text: hasOwnWords ? explainFailure({ code }, localizationService.getLanguage(), true) : userMessage,
    action: socialErrorKey({ code }, true) === 'socialError.regional' ? accountCenterAction() : undefined,
  };
}
