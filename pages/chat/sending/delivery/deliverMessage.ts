import { dataSourceService } from '#core/config/dataSourceService.ts';
import { analyticsService } from '#core/diagnostics/analyticsService.ts';
import type { ServiceError } from '#core/values/serviceResult.ts';
import { offerNotifications } from '#notifications/inbox/notificationPermission.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { systemText } from '#shell/notices/systemText.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { messageStore } from '../../history/messageStore.ts';
import { sendFailureClassifier } from '../../history/sendFailure.ts';
import type { IncomingMessage } from '../../history/workspaceMessage.ts';
import { linkPreviewSuppression } from '../../messages/linkPreviewSuppression.ts';
import { messageModerationFilterService } from '../../messages/messageModerationFilterService.ts';
import { isMessageSendError } from '../../messages/messageSendError.ts';
import { channelOutbox, type OutgoingMessage } from '../channelOutbox.ts';
import { addPoll } from './addPoll.ts';
import { createDelivery } from './createDelivery.ts';

/** Sends a message that stands in its channel, in turn with the others, and writes down there what became of it. */
export async function deliverMessage(shell: Shell, message: OutgoingMessage): Promise<void> {
  const answer = await shell.use(channelOutbox).send(withoutAddresses(message), createDelivery(shell));
  if (shell.hasEnded) return;
  if (answer.ok) await welcome(shell, message, answer.data);
  else showFailure(shell, message, answer.error);
}

/** Whoever has the address of a file can open it, so it is not kept on the device. Views ask for a new one. */
const withoutAddresses = (message: OutgoingMessage): OutgoingMessage => ({
  ...message,
  attachments: message.attachments?.map(file => ({ ...file, url: '', publicUrl: null, thumbnailUrl: null })),
});

/** The backend has it: its copy takes the place of the one that stands there. */
async function welcome(shell: Shell, message: OutgoingMessage, sent: IncomingMessage): Promise<void> {
  const { communityId, channelId, clientMessageId, localOrder, feedAudience, attachments, pollDraft } = message;
  const { correlationId, attemptCount } = message.sendAttempt!;
  const withoutPreview = shell.use(linkPreviewSuppression);
  if (withoutPreview.has(clientMessageId)) withoutPreview.add(sent.id);
  shell.use(messageStore).appendLocalMessage({
    ...sent,
    ...{ communityId, clientMessageId, localOrder, feedAudience, attachments },
    sendAttempt: { correlationId, attemptCount, retryable: false, serverMessageId: sent.id },
  });
  analyticsService.trackEvent('message_sent_count_only', { count: 1, mode: dataSourceService.getStatus().mode });
  shell.use(messageModerationFilterService).recordMessageSent(communityId, channelId);
  offerNotifications(shell, 'first_message_sent');
  if (attemptCount > 1) pushToast(systemText('system.messageSentAfterRetry'), 'success');
  if (pollDraft) await addPoll(shell, { communityId, channelId, id: sent.id }, pollDraft);
}

function showFailure({ use }: Shell, message: OutgoingMessage, error: ServiceError): void {
  if (error.code === 'QUEUE_CANCELED') return;
  const { communityId, channelId, id, clientMessageId } = message;
  const { correlationId, attemptCount } = message.sendAttempt!;
  const known = isMessageSendError(error) ? error : undefined;
  const retryable = known?.retryable ?? false;
  use(messageStore).setLocalMessageDeliveryStatus({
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
