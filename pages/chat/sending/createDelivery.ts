import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { ChannelMessages, ChannelPlace } from '../history/channelMessages.ts';
import type { IncomingMessage } from '../history/workspaceMessage.ts';
import { isMessageSendError, isUnanswered } from '../messages/messageSendError.ts';
import type { OutgoingMessage } from './channelOutbox.ts';

interface DeliveryNeeds {
  readonly messages: Pick<ChannelMessages, 'of' | 'batch' | 'setLocalMessageDeliveryStatus'>;
  /** Brings the place up to date. */
  refresh(place: ChannelPlace): Promise<void>;
  /** Asks the backend to keep the message. */
  store(message: OutgoingMessage): Promise<ServiceResult<IncomingMessage>>;
}

/** How one message gets to the backend. Answers undefined when nobody was there, and can be called again. */
export function createDelivery({ messages, refresh, store }: DeliveryNeeds) {
  let isFirst = true;

  return async (message: OutgoingMessage): Promise<ServiceResult<IncomingMessage> | undefined> => {
    const { communityId, channelId, id } = message;
    // From here on nobody can take it back. Later tries change nothing that people see until one succeeds.
    if (isFirst) messages.setLocalMessageDeliveryStatus({ communityId, channelId, id, localStatus: 'sending' });
    isFirst = false;
    const answer = await store(message);
    if (answer.ok) return answer;
    if (isUnanswered(answer.error)) {
      holdUp(message);
      return undefined;
    }
    const stored = await findStored(message, answer.error);
    return stored ? { ok: true, data: stored } : answer;
  };

  /** Whoever comes after a message that nobody takes waits with it. */
  function holdUp({ communityId, channelId }: ChannelPlace): void {
    messages.batch(() => {
      for (const { id, localStatus } of messages.of(channelId).getSnapshot().messages) {
        if (localStatus !== 'sending') continue;
        messages.setLocalMessageDeliveryStatus({ communityId, channelId, id, localStatus: 'queued_offline' });
      }
    });
  }

  /** What an earlier attempt has stored, though its answer got lost: the backend takes no second copy. */
  async function findStored(
    { communityId, channelId, clientMessageId }: OutgoingMessage,
    error: unknown,
  ): Promise<IncomingMessage | undefined> {
    if (!isMessageSendError(error) || error.category !== 'conflict') return undefined;
    await refresh({ communityId, channelId });
    const { messages: shown } = messages.of(channelId).getSnapshot();
    return shown.find(message => message.clientMessageId === clientMessageId && message.localStatus === 'sent');
  }
}
