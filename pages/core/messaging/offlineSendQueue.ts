import { requestDiscipline } from '../backend/requestDiscipline.ts';

interface ChannelMessageInput {
  communityId: string;
  channelId: string;
  authorId: string;
  body: string;
  attachmentIds?: string[];
  clientMessageId: string;
  replyToMessageId?: string;
  feedAudience?: string;
  localOrder: number;
}

interface OfflineQueueFailure {
  ok: false;
  error: { code: 'QUEUE_FULL' | 'QUEUE_CANCELED'; message: string };
}

interface OfflineQueueSnapshot {
  channelKey: string;
  pending: boolean;
  pendingCount: number;
  totalPending: number;
  nextLocalOrder: number;
  maxPendingPerChannel: number;
  maxPendingTotal: number;
}

/** Sends each channel's messages one after another, and waits for the connection. Held in memory only. */
export interface OfflineSendQueue {
  /** Asking again for a message that is still pending answers the running operation. */
  enqueue<Result, Input extends ChannelMessageInput>(
    input: Input,
    send: (input: Input) => Promise<Result>,
  ): Promise<Result | OfflineQueueFailure>;
  cancelPending(entryId: string): boolean;
  nextLocalOrder(communityId: string, channelId: string): number;
  getSnapshot(communityId: string, channelId: string): OfflineQueueSnapshot;
  getGlobalSnapshot(): Pick<OfflineQueueSnapshot, 'totalPending' | 'maxPendingTotal' | 'maxPendingPerChannel'>;
}

const maxPendingPerChannel = 25;
const maxPendingTotal = 100;

export function createOfflineSendQueue(): OfflineSendQueue {
  /** By entry id, in the order in which they came. */
  const pending = new Map<string, { channel: string; operation: Promise<unknown> }>();
  const canceled = new Set<string>();
  const lastOrders = new Map<string, number>();
  const listPending = (channel: string) => [...pending.values()].filter(entry => entry.channel === channel);

  return {
    async enqueue<Result, Input extends ChannelMessageInput>(input: Input, send: (input: Input) => Promise<Result>) {
      const channel = channelKey(input.communityId, input.channelId);
      const id = input.clientMessageId.trim() || `volatile-${channel}-${input.localOrder}`;
      const running = pending.get(id);
      if (running) return running.operation as Promise<Result>;
      const earlier = listPending(channel);
      if (earlier.length >= maxPendingPerChannel || pending.size >= maxPendingTotal) {
        return refuse(
          'QUEUE_FULL',
          'The offline send queue is full. Copy the message text and retry after Corvela reconnects.',
        );
      }
      const account = requestDiscipline.cacheScope();
      const sendInTurn = async () => {
        await earlier.at(-1)?.operation.catch(() => {});
        await connection();
        // Nobody speaks for a person who has signed out meanwhile.
        const isWithdrawn = canceled.has(id) || account !== requestDiscipline.cacheScope();
        return isWithdrawn ? refuse('QUEUE_CANCELED', 'Queued message removed before reconnect.') : send(input);
      };
      const operation = sendInTurn().finally(() => {
        pending.delete(id);
        canceled.delete(id);
      });
      pending.set(id, { channel, operation });
      return operation;
    },
    cancelPending(entryId) {
      const isPending = pending.has(entryId);
      if (isPending) canceled.add(entryId);
      return isPending;
    },
    nextLocalOrder(communityId, channelId) {
      const channel = channelKey(communityId, channelId);
      const order = (lastOrders.get(channel) ?? 0) + 1;
      lastOrders.set(channel, order);
      return order;
    },
    getSnapshot(communityId, channelId) {
      const channel = channelKey(communityId, channelId);
      const { length } = listPending(channel);
      return {
        channelKey: channel,
        pending: length > 0,
        pendingCount: length,
        totalPending: pending.size,
        nextLocalOrder: (lastOrders.get(channel) ?? 0) + 1,
        maxPendingPerChannel,
        maxPendingTotal,
      };
    },
    getGlobalSnapshot: () => ({ totalPending: pending.size, maxPendingTotal, maxPendingPerChannel }),
  };
}

export const offlineSendQueue = createOfflineSendQueue();

const channelKey = (communityId: string, channelId: string) => `${communityId}:${channelId}`;

const refuse = (code: OfflineQueueFailure['error']['code'], message: string): OfflineQueueFailure => ({
  ok: false,
  error: { code, message },
});

/** Resolves when the page is online, or can't tell. */
async function connection(): Promise<void> {
  if (navigator.onLine !== false) return;
  await new Promise(resolve => addEventListener('online', resolve, { once: true }));
}
