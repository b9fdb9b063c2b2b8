import { loggingService } from '#core/logging/loggingService.ts';
import type { ServiceError } from '#core/values/serviceResult.ts';
import { voiceText } from '../session/voiceText.ts';

/** Why somebody couldn't be rung. Nobody learns more than that they can't be; those who look into it find it in the log. */
export function explainRefusedRing({ status, message }: ServiceError): string {
  loggingService.logWarn('Voice invite failed', { message }, 'voice');
  return voiceText(status === 403 ? 'notice.inviteDenied' : 'notice.inviteUnavailable');
}
