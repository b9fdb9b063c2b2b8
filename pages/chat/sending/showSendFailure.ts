import type { ServiceError } from '#core/values/serviceResult.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import type { OpenedChannels } from '../history/channelMessages.ts';
import { sendFailureClassifier } from '../history/sendFailure.ts';
import { hasFilesToUpload } from '../history/workspaceMessage.ts';
import { isMessageSendError } from '../messages/messageSendError.ts';
import type { OutgoingMessage } from './channelOutbox.ts';

/** The same would be refused again, for a reason that has words of its own. */
const hopeless = new Set([
  'CHANNEL_EMOJI_LOCKED',
  'FILE_LOST',
  'PICTURE_TOO_LARGE',
  'REGIONAL_SAFETY_DENIED',
  'UPLOAD_TOO_LARGE',
  'VALIDATION_ERROR',
]);

/** Says why a message wasn't taken, and leaves what can be done about it below the message. */
export function showSendFailure(
  messages: Pick<OpenedChannels, 'of' | 'setLocalMessageDeliveryStatus'>,
  { communityId, channelId, id, clientMessageId, sendAttempt }: OutgoingMessage,
  error: ServiceError,
): void {
  if (error.code === 'QUEUE_CANCELED') return;
  const { correlationId, attemptCount } = sendAttempt;
  const known = isMessageSendError(error) ? error : undefined;
  const shown = messages
    .of(channelId)
    .getSnapshot()
    .messages.find(message => message.id === id);
  const isOfFile = shown !== undefined && hasFilesToUpload(shown);
  const retryable = isOfFile
    ? !hopeless.has(error.code)
    : // Whoever hasn't taken up the chat yet may still do so.
      known?.retryable || error.code.startsWith('DM_REQUEST_');
  messages.setLocalMessageDeliveryStatus({
    communityId,
    channelId,
    id,
    clientMessageId,
    localStatus: retryable ? 'retryable_failed' : 'failed',
    sendAttempt: {
      correlationId: known?.correlationId ?? correlationId,
      attemptCount,
      retryable,
      lastErrorCode: error.code,
    },
  });
  const why = { actionType: 'sendMessage', errorCode: error.code, errorMessage: String(error.message) };
  const { code: reason, userMessage } = sendFailureClassifier.classify(why);
  if (reason === 'unknown' || hopeless.has(error.code)) pushFailure(error);
  else pushToast(userMessage);
}
