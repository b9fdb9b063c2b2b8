import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { ChannelPlace, OpenedChannels } from '../history/channelMessages.ts';
import { type DeliveryStatus, hasFilesToUpload, type IncomingMessage } from '../history/workspaceMessage.ts';
import { isMessageSendError, isUnanswered } from '../messages/messageSendError.ts';
import type { OutgoingMessage } from './channelOutbox.ts';
import { createFileUpload, type UploadNeeds } from './uploadFiles.ts';

interface DeliveryNeeds extends UploadNeeds {
  readonly messages: UploadNeeds['messages'] & Pick<OpenedChannels, 'of' | 'batch' | 'setLocalMessageDeliveryStatus'>;
  /** Brings the place up to date. */
  refresh(place: ChannelPlace): Promise<void>;
  /** The person has signed out. */
  isOver(): boolean;
  /** Asks the backend to keep the message. */
  store(message: OutgoingMessage): Promise<ServiceResult<IncomingMessage>>;
}

/** A request takes the page a while: first comes the picture in which the message appears. Hidden pages draw none. */
async function nextPicture(): Promise<void> {
  // Nor do tests without a page.
  if (!globalThis.requestAnimationFrame) return;
  const drawn = new Promise(requestAnimationFrame).then(() => globalThis.scheduler?.yield());
  await Promise.race([drawn, new Promise(done => setTimeout(done, 50))]);
}

/** A file that takes no longer is sent like a text. */
const patience = 1_000;

/** How one message gets to the backend, its files first. Answers undefined when nobody was there, and can be called again. */
export function createDelivery({ messages, refresh, store, isOver, ...needs }: DeliveryNeeds) {
  const uploadFiles = createFileUpload({ messages, ...needs });
  let isFirst = true;
  const show = ({ communityId, channelId, id }: OutgoingMessage, localStatus: DeliveryStatus) =>
    messages.setLocalMessageDeliveryStatus({ communityId, channelId, id, localStatus });

  return async (
    outgoing: OutgoingMessage,
    signal: AbortSignal,
  ): Promise<ServiceResult<IncomingMessage> | undefined> => {
    const ready = hasFilesToUpload(outgoing) ? await upload(outgoing, signal) : ({ ok: true, data: outgoing } as const);
    if (!ready?.ok) return ready;
    const message = ready.data;
    // From here on nobody can take it back. Later tries change nothing that people see until one succeeds.
    if (isFirst) {
      isFirst = false;
      show(message, 'sending');
      await nextPicture();
    }
    const answer = await store(message);
    if (answer.ok) return answer;
    if (isUnanswered(answer.error)) {
      holdUp(message);
      return undefined;
    }
    const stored = await findStored(message, answer.error);
    return stored ? { ok: true, data: stored } : answer;
  };

  async function upload(
    message: OutgoingMessage,
    signal: AbortSignal,
  ): Promise<ServiceResult<OutgoingMessage> | undefined> {
    const timer = setTimeout(show, patience, message, 'uploading');
    const answer = await uploadFiles(message, signal);
    clearTimeout(timer);
    if (signal.aborted || isOver()) return undefined;
    if (answer.ok || answer.error.code !== 'NETWORK') return answer;
    show(message, 'queued_offline');
    return undefined;
  }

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
