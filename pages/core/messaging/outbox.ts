import type { PersonalStorage } from '../storage/personalStorage.ts';
import { isRecord } from '../values/isRecord.ts';
import type { ServiceResult } from '../values/serviceResult.ts';
import { offlineSendQueue, type QueuedMessage } from './offlineSendQueue.ts';

/** A message that an earlier page has left. */
interface UnsentMessage<Message> {
  readonly message: Message;
  /** The backend has said no: it goes again only when the person wants it. */
  readonly isRefused?: boolean;
}

/**
 * What a person has written and the backend doesn't have yet. It leaves in the order in which it was written, and stays
 * on this device until then, however the page ends.
 */
export interface Outbox<Message extends QueuedMessage> {
  /** What is still here, the oldest first: after a start, what `send` is to be called for again. */
  list(): readonly UnsentMessage<Message>[];
  /** `deliver` answers undefined when nobody was there to answer: it is called again once somebody may be. */
  send<Data>(
    message: Message,
    deliver: (message: Message) => Promise<ServiceResult<Data> | undefined>,
  ): Promise<ServiceResult<Data>>;
  /** For what the person takes back, and what turns out to have arrived. */
  remove(clientMessageId: string): void;
}

/** `name` is the storage key for messages of this kind. */
export function createOutbox<Message extends QueuedMessage>(
  name: string,
  storage: Pick<PersonalStorage, 'read' | 'write'>,
  queue = offlineSendQueue,
): Outbox<Message> {
  const read = () => storage.read(name) as Record<string, UnsentMessage<Message>>;

  function forget(clientMessageId: string): void {
    const { [clientMessageId]: known, ...others } = read();
    if (known) storage.write(name, others);
  }

  return {
    list: () => Object.values(read()).filter(entry => isRecord(entry) && isRecord(entry.message)),
    async send(message, deliver) {
      const id = message.clientMessageId;
      storage.write(name, { ...read(), [id]: { message } });
      const answer = await queue.enqueue(message, deliver);
      const isKept = id in read();
      if (answer.ok) forget(id);
      else if (isKept && answer.error.code !== 'QUEUE_CANCELED') {
        storage.write(name, { ...read(), [id]: { message, isRefused: true } });
      }
      return answer;
    },
    remove(clientMessageId) {
      queue.cancelPending(clientMessageId);
      forget(clientMessageId);
    },
  };
}
