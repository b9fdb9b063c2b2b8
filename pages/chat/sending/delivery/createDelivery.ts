import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import type { ChannelPlace } from '../../history/channelMessages.ts';
import { messageStore } from '../../history/messageStore.ts';
import { type IncomingMessage, toWorkspaceMessage } from '../../history/workspaceMessage.ts';
import { isMessageSendError, isUnanswered } from '../../messages/messageSendError.ts';
import { messageService } from '../../messages/messageService.ts';
import type { OutgoingMessage } from '../channelOutbox.ts';

/** How one message gets to the backend. Answers undefined when nobody was there, and can be called again. */
export function createDelivery(shell: Shell) {
  const messages = shell.use(messageStore);
  let isFirst = true;

  return async (message: OutgoingMessage): Promise<ServiceResult<IncomingMessage> | undefined> => {
    const { communityId, channelId, id, attachments = [] } = message;
    // From here on nobody can take it back. Later tries change nothing that people see until one succeeds.
    if (isFirst) messages.setLocalMessageDeliveryStatus({ communityId, channelId, id, localStatus: 'sending' });
    isFirst = false;
    const attachmentIds = attachments.map(attachment => attachment.id);
    const answer = await shell.use(messageService).sendMessage({ ...message, attachmentIds });
    if (answer.ok) return { ok: true, data: toWorkspaceMessage(answer.data) };
    if (isUnanswered(answer.error)) {
      holdUp(shell, message);
      return undefined;
    }
    const stored = await findStored(shell, message, answer.error);
    return stored ? { ok: true, data: stored } : answer;
  };
}

/** Whoever comes after a message that nobody takes waits with it. */
function holdUp({ use }: Shell, { communityId, channelId }: ChannelPlace): void {
  const messages = use(messageStore);
  messages.batch(() => {
    for (const { id, localStatus } of messages.of(channelId).getSnapshot().messages) {
      if (localStatus !== 'sending') continue;
      messages.setLocalMessageDeliveryStatus({ communityId, channelId, id, localStatus: 'queued_offline' });
    }
  });
}

/** What an earlier attempt has stored, though its answer got lost: the backend takes no second copy. */
async function findStored(
  { use }: Shell,
  { communityId, channelId, clientMessageId }: OutgoingMessage,
  error: unknown,
): Promise<IncomingMessage | undefined> {
  if (!isMessageSendError(error) || error.category !== 'conflict') return undefined;
  await use(messageStore).refreshChannel({ communityId, channelId });
  const { messages } = use(messageStore).of(channelId).getSnapshot();
  return messages.find(message => message.clientMessageId === clientMessageId && message.localStatus === 'sent');
}
