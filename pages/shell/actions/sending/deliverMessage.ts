import { linkPreviewSuppression } from '#chat/messages/linkPreviewSuppression.ts';
import { messageModerationFilterService } from '#chat/messages/messageModerationFilterService.ts';
import { isMessageSendError } from '#chat/messages/messageSendError.ts';
import { messageService } from '#chat/messages/messageService.ts';
import { forgetUnsentMessage } from '#chat/messages/unsentMessages.ts';
import type { PollDraft } from '#chat/polls/pollDraft.ts';
import { pollService } from '#chat/polls/pollService.ts';
import { dataSourceService } from '#core/config/dataSourceService.ts';
import { analyticsService } from '#core/logging/analyticsService.ts';
import { offlineSendQueue } from '#core/messaging/offlineSendQueue.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { sendFailureClassifier } from '../../communities/sendFailure.ts';
import { type IncomingMessage, toWorkspaceMessage } from '../../communities/workspaceMessage.ts';
import type { Shell } from '../../kernel/shell.ts';
import { pushFailure } from '../../notices/socialError.ts';
import { systemText } from '../../notices/systemText.ts';
import { offerNotifications } from '../../notifications/notificationPermission.ts';

/** Sends a message that stands in its channel, in turn with the others, and writes down there what became of it. */
export async function deliverMessage(
  shell: Shell,
  communityId: string,
  message: IncomingMessage,
  poll?: PollDraft,
): Promise<void> {
  const { workspace, userId } = shell;
  const { messages } = workspace;
  const { id, channelId, authorId, body, replyToMessageId, feedAudience, localOrder = 0 } = message;
  const clientMessageId = message.clientMessageId!;
  const { correlationId, attemptCount } = message.sendAttempt!;
  const place = { communityId, channelId, id, clientMessageId };
  const answer = await offlineSendQueue.enqueue(
    {
      ...{ communityId, channelId, authorId, body, clientMessageId, localOrder },
      attachmentIds: (message.attachments ?? []).map(attachment => attachment.id),
      ...(replyToMessageId && { replyToMessageId }),
      ...(feedAudience && { feedAudience }),
    },
    input => {
      // From here on nobody can take it back.
      messages.setLocalMessageDeliveryStatus({ ...place, localStatus: 'sending' });
      return messageService.sendMessage(input);
    },
  );
  if (answer.ok) forgetUnsentMessage(clientMessageId);
  if (shell.userId !== userId) return;

  if (!answer.ok) {
    const { error } = answer;
    if (error.code === 'QUEUE_CANCELED') return;
    const known = isMessageSendError(error) ? error : undefined;
    const retryable = known?.retryable ?? false;
    messages.setLocalMessageDeliveryStatus({
      ...place,
      localStatus: retryable ? 'retryable_failed' : 'failed',
      sendAttempt: {
        correlationId: known?.correlationId ?? correlationId,
        ...{ attemptCount, retryable },
        lastErrorCode: error.code,
      },
    });
    const why = { actionType: 'sendMessage', errorCode: error.code, errorMessage: error.message };
    const { code: reason, userMessage } = sendFailureClassifier.classify(why);
    if (reason === 'unknown') pushFailure(error);
    else pushToast(userMessage);
    return;
  }

  const { data: sent } = answer;
  if (linkPreviewSuppression.has(clientMessageId)) linkPreviewSuppression.add(sent.id);
  messages.appendLocalMessage({
    ...toWorkspaceMessage(sent),
    ...{ communityId, clientMessageId, localOrder, feedAudience, attachments: message.attachments },
    sendAttempt: { correlationId, attemptCount, retryable: false, serverMessageId: sent.id },
  });
  analyticsService.trackEvent('message_sent_count_only', { count: 1, mode: dataSourceService.getStatus().mode });
  messageModerationFilterService.recordMessageSent(communityId, channelId, authorId);
  offerNotifications(shell, 'first_message_sent');
  if (attemptCount > 1) pushToast(systemText('system.messageSentAfterRetry'), 'success');

  if (!poll) return;
  const created = await pollService.create({ ...poll, messageId: sent.id });
  if (created.ok) messages.mergeLocalMessageExtras(communityId, sent.id, { poll: created.data });
  else pushFailure(created);
}
