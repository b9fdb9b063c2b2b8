import type { ServiceError } from '#core/values/serviceResult.ts';
import { socialErrorTone } from '#shell/notices/socialError.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import type { OpenedChannels } from '../history/channelMessages.ts';
import { explainRefusal, hopelessRefusals, isRefusedForNow } from '../history/explainRefusal.ts';
import { hasFilesToUpload } from '../history/workspaceMessage.ts';
import { isMessageSendError } from '../messages/messageSendError.ts';
import type { OutgoingMessage } from './channelOutbox.ts';

/**
 * Leaves below a message why it wasn't taken, and what can be done about it. Whoever doesn't see it there is told as well: a
 * notice would only cover it.
 */
export function showSendFailure(
  messages: Pick<OpenedChannels, 'of' | 'setLocalMessageDeliveryStatus'>,
  { communityId, channelId, id, clientMessageId, sendAttempt }: OutgoingMessage,
  error: ServiceError,
  isInSight: boolean,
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
    ? !hopelessRefusals.has(error.code)
    : // Whoever hasn't taken up the chat yet may still do so.
      known?.retryable || isRefusedForNow(error.code) || error.code.startsWith('DM_REQUEST_');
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
  if (isInSight) return;
  const { text, action } = explainRefusal(error.code);
  pushToast(text, socialErrorTone(error, true), undefined, action);
}
