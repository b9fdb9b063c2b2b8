import { requestDiscipline } from '../backend/requestDiscipline.ts';
import { createListeners, type Listeners } from '../state/listeners.ts';
import type { LogSentence } from '../values/serviceResult.ts';
import type { ConversationPlace } from './conversationPlace.ts';

/** What the queue has to know of a message. The rest is between its owner and `send`. */
export type QueuedMessage = ConversationPlace & {
  /** The backend stores a message once under it, however often it arrives. */
  readonly clientMessageId: string;
  readonly localOrder?: number | undefined;
};

interface OfflineQueueFailure {
  ok: false;
  error: { code: 'QUEUE_FULL' | 'QUEUE_CANCELED'; message: LogSentence };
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

/** Sends the messages of each place one after another, and waits for the connection. Held in memory only. */
export interface OfflineSendQueue {
  /**
   * `send` answers undefined when nobody was there to answer: then it is asked again, and those behind it wait, until
   * something gets through. Its signal tells that the message was taken back. Asking again for a message that is still
   * pending answers the running operation. What may take long (`isSlow`) overtakes nothing, and those behind it wait no
   * longer than a moment.
   */
  enqueue<Result, Input extends QueuedMessage>(
    input: Input,
    send: (input: Input, signal: AbortSignal) => Promise<Result | undefined>,
    options?: { readonly isSlow?: boolean },
  ): Promise<Result | OfflineQueueFailure>;
  cancelPending(entryId: string): boolean;
  nextLocalOrder(communityId: string, channelId: string): number;
  getSnapshot(communityId: string, channelId: string): OfflineQueueSnapshot;
  getGlobalSnapshot(): Pick<OfflineQueueSnapshot, 'totalPending' | 'maxPendingTotal' | 'maxPendingPerChannel'>;
}

interface Entry {
  readonly place: string;
  readonly account: unknown;
  readonly operation: Promise<unknown>;
  readonly isSlow: boolean;
  readonly canceling: AbortController;
  /** Of a slow one: ends when it has gone, or has had its moment. */
  headStart?: Promise<unknown>;
}

const maxPendingPerChannel = 25;
const maxPendingTotal = 100;
const longestHeadStart = 1_000;
const shortestPause = 1_000;
const longestPause = 5_000;

export function createOfflineSendQueue(): OfflineSendQueue {
  /** By entry id, in the order in which they came. */
  const pending = new Map<string, Entry>();
  const lastOrders = new Map<string, number>();
  /** Ends the pauses of those whom nobody answered: somebody may be there again. */
  const lifeSigns = createListeners<void>();
  const listPending = (place: string) => [...pending.values()].filter(entry => entry.place === place);

  return {
    async enqueue<Result, Input extends QueuedMessage>(
      input: Input,
      send: (input: Input, signal: AbortSignal) => Promise<Result | undefined>,
      { isSlow = false } = {},
    ) {
      const place = keyOf(input);
      const id = input.clientMessageId.trim() || `volatile-${place}-${input.localOrder}`;
      const account = requestDiscipline.cacheScope();
      // What somebody else has left ends by itself, and holds up nobody.
      for (const [key, entry] of pending) if (entry.account !== account) pending.delete(key);
      // Whoever writes doesn't want to wait for the end of a pause.
      lifeSigns.tell();
      const running = pending.get(id);
      if (running) return running.operation as Promise<Result>;
      const earlier = listPending(place);
      if (earlier.length >= maxPendingPerChannel || pending.size >= maxPendingTotal) {
        return refuse(
          'QUEUE_FULL',
          'The offline send queue is full. Copy the message text and retry after Corvela reconnects.',
        );
      }
      const canceling = new AbortController();
      const { signal } = canceling;
      const awaited = earlier.filter(entry => isSlow || !entry.isSlow);
      const slower = earlier.filter(entry => !awaited.includes(entry));
      const sendInTurn = async () => {
        await Promise.allSettled(awaited.map(({ operation }) => operation));
        for (let pause = shortestPause; ; pause = Math.min(2 * pause, longestPause)) {
          await connection();
          // Without a wait where there is none, slow ones set out before this is asked.
          if (slower.length) await Promise.all(slower.map(({ headStart }) => headStart));
          // Nobody speaks for a person who has signed out meanwhile.
          if (signal.aborted || account !== requestDiscipline.cacheScope()) {
            return refuse('QUEUE_CANCELED', 'Queued message removed before reconnect.');
          }
          const sending = send(input, signal);
          if (isSlow) entry.headStart = Promise.race([sending.catch(() => {}), wait(longestHeadStart)]);
          const result = await sending;
          if (result !== undefined) return result;
          if (!signal.aborted) await pauseUntil(lifeSigns, pause);
        }
      };
      const operation = sendInTurn().finally(() => {
        if (pending.get(id) === entry) pending.delete(id);
        lifeSigns.tell();
      });
      const entry: Entry = { place, account, operation, isSlow, canceling };
      pending.set(id, entry);
      return operation;
    },
    cancelPending(entryId) {
      const entry = pending.get(entryId);
      entry?.canceling.abort();
      return entry !== undefined;
    },
    nextLocalOrder(communityId, channelId) {
      const channel = keyOf({ communityId, channelId });
      const order = (lastOrders.get(channel) ?? 0) + 1;
      lastOrders.set(channel, order);
      return order;
    },
    getSnapshot(communityId, channelId) {
      const channel = keyOf({ communityId, channelId });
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

const keyOf = (place: ConversationPlace) =>
  'channelId' in place ? `${place.communityId}:${place.channelId}` : `dm:${place.directConversationId}`;

const refuse = (code: OfflineQueueFailure['error']['code'], message: string): OfflineQueueFailure => ({
  ok: false,
  error: { code, message },
});

const wait = (milliseconds: number) => new Promise(resolve => setTimeout(resolve, milliseconds));

/** Resolves when the page is online, or can't tell. */
async function connection(): Promise<void> {
  if (navigator.onLine !== false) return;
  await new Promise(resolve => addEventListener('online', resolve, { once: true }));
}

/** Resolves after so many milliseconds, or at the first sign. */
const pauseUntil = (signs: Listeners<void>, longest: number): Promise<void> =>
  new Promise(resolve => {
    const timer = setTimeout(end, longest);
    const leave = signs.add(end);
    function end() {
      clearTimeout(timer);
      leave();
      resolve();
    }
  });
