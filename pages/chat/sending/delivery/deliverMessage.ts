import { dataSourceService } from '#core/config/dataSourceService.ts';
import { analyticsService } from '#core/diagnostics/analyticsService.ts';
import { offlineSendQueue } from '#core/messaging/offlineSendQueue.ts';
import type { ServiceError } from '#core/values/serviceResult.ts';
import { offerNotifications } from '#notifications/inbox/notificationPermission.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { systemText } from '#shell/notices/systemText.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import type { MessagePlace } from '../../history/channelMessages.ts';
import { messageStore } from '../../history/messageStore.ts';
import { sendFailureClassifier } from '../../history/sendFailure.ts';
import {
  type IncomingMessage,
  type SendAttempt,
  toWorkspaceMessage,
  type WorkspaceMessage,
} from '../../history/workspaceMessage.ts';
import { linkPreviewSuppression } from '../../messages/linkPreviewSuppression.ts';
import { messageModerationFilterService } from '../../messages/messageModerationFilterService.ts';
import { isMessageSendError } from '../../messages/messageSendError.ts';
import { messageService } from '../../messages/messageService.ts';
import { forgetUnsentMessage } from '../unsentMessages.ts';
import { addPoll } from './addPoll.ts';

interface SentPlace extends MessagePlace {
  readonly clientMessageId: string;
}

/** Sends a message that stands in its channel, in turn with the others, and writes down there what became of it. */
export async function deliverMessage(shell: Shell, communityId: string, message: IncomingMessage): Promise<void> {
  const messages = shell.use(messageStore);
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
      return shell.use(messageService).sendMessage(input);
    },
  );
  const sent = answer.ok ? toWorkspaceMessage(answer.data) : await findStored(shell, place, answer.error);
  if (sent) forgetUnsentMessage(clientMessageId);
  if (shell.hasEnded) return;
  if (!sent) {
    if (!answer.ok) showFailure(shell, place, message.sendAttempt!, answer.error);
    return;
  }

  const withoutPreview = shell.use(linkPreviewSuppression);
  if (withoutPreview.has(clientMessageId)) withoutPreview.add(sent.id);
  messages.appendLocalMessage({
    ...sent,
    ...{ communityId, clientMessageId, localOrder, feedAudience, attachments: message.attachments },
    sendAttempt: { correlationId, attemptCount, retryable: false, serverMessageId: sent.id },
  });
  analyticsService.trackEvent('message_sent_count_only', { count: 1, mode: dataSourceService.getStatus().mode });
  shell.use(messageModerationFilterService).recordMessageSent(communityId, channelId);
  offerNotifications(shell, 'first_message_sent');
  if (attemptCount > 1) pushToast(systemText('system.messageSentAfterRetry'), 'success');
  if (message.pollDraft) await addPoll(shell, { communityId, channelId, id: sent.id }, message.pollDraft);
}

/** What an earlier attempt has stored, though its answer got lost: the backend takes no second copy. */
async function findStored(
  { use }: Shell,
  { clientMessageId, ...place }: SentPlace,
  error: unknown,
): Promise<WorkspaceMessage | undefined> {
  if (!isMessageSendError(error) || error.category !== 'conflict') return undefined;
  await use(messageStore).refreshChannel(place);
  const { messages } = use(messageStore).of(place.channelId).getSnapshot();
  return messages.find(message => message.clientMessageId === clientMessageId && message.localStatus === 'sent');
}

function showFailure(
  { use }: Shell,
  place: SentPlace,
  { correlationId, attemptCount }: SendAttempt,
  error: ServiceError,
): void {
  if (error.code === 'QUEUE_CANCELED') return;
  const known = isMessageSendError(error) ? error : undefined;
  const retryable = known?.retryable ?? false;
  use(messageStore).setLocalMessageDeliveryStatus({
    ...place,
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
