import type { ServiceError } from '#core/values/serviceResult.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import type { ChannelMessages } from '../history/channelMessages.ts';
import { sendFailureClassifier } from '../history/sendFailure.ts';
import { isMessageSendError } from '../messages/messageSendError.ts';
import type { OutgoingMessage } from './channelOutbox.ts';

/** Says why a message wasn't taken, and leaves what can be done about it below the message. */
export function showSendFailure(
  messages: Pick<ChannelMessages, 'setLocalMessageDeliveryStatus'>,
  { communityId, channelId, id, clientMessageId, sendAttempt }: OutgoingMessage,
  error: ServiceError,
): void {
  if (error.code === 'QUEUE_CANCELED') return;
  const { correlationId, attemptCount } = sendAttempt!;
  const known = isMessageSendError(error) ? error : undefined;
  // Whoever hasn't taken up the chat yet may still do so.
  const retryable = known?.retryable || error.code === 'DM_REQUEST_NOT_ACCEPTED';
  messages.setLocalMessageDeliveryStatus({
    ...{ communityId, channelId, id, clientMessageId },
    localStatus: retryable ? 'retryable_failed' : 'failed',
    sendAttempt: {
      correlationId: known?.correlationId ?? correlationId,
      ...{ attemptCount, retryable },
      lastErrorCode: error.code,
    },
  });
  const why = { actionType: 'sendMessage', errorCode: error.code, errorMessage: String(error.message) };
  const { code: reason, userMessage } = sendFailureClassifier.classify(why);
  if (reason === 'unknown') pushFailure(error);
  else pushToast(userMessage);
}
