import { reuseKnown } from '#core/state/changeRecords.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import type { LiveChatMessage } from '../liveChatMessage.ts';

export interface MessageList extends ReadableStore<readonly LiveChatMessage[]> {
  add(message: LiveChatMessage): void;
  /** For good: neither a late page nor a late answer brings it back. */
  remove(id: string): void;
  /** Call it before a page is asked for: what comes until then may not be in it. */
  awaitPage(): void;
  /** The newest messages, the oldest first. */
  takePage(page: readonly LiveChatMessage[]): void;
  clear(): void;
}

export const pageSize = 40;
const mostKept = 200;

const inOrder = (messages: Iterable<LiveChatMessage>): readonly LiveChatMessage[] =>
  [...messages]
    .sort(({ createdAt: one }, { createdAt: other }) => Number(one > other) - Number(one < other))
    .slice(-mostKept);

/** The end of a conversation, of which some comes one by one and some a page at a time. Messages stay the same records. */
export function createMessageList(): MessageList {
  const { getSnapshot, subscribe, set, update } = createStore<readonly LiveChatMessage[]>([]);
  const removed = new Set<string>();
  let fresh: LiveChatMessage[] = [];
  return {
    getSnapshot,
    subscribe,
    add(message) {
      if (removed.has(message.id)) return;
      fresh.push(message);
      update(known => inOrder([...known.filter(({ id }) => id !== message.id), message]));
    },
    remove(id) {
      removed.add(id);
      update(known => (known.some(message => message.id === id) ? known.filter(message => message.id !== id) : known));
    },
    awaitPage() {
      fresh = [];
    },
    takePage(page) {
      // A page that isn't full is all there is. Otherwise whoever reads further up keeps what they read.
      const begins = page.length < pageSize ? '' : page[0]!.createdAt;
      const earlier = getSnapshot().filter(({ createdAt }) => createdAt < begins);
      const byId = new Map([...earlier, ...page, ...fresh].map(message => [message.id, message]));
      for (const id of removed) byId.delete(id);
      update(known => reuseKnown(known, inOrder(byId.values())));
    },
    clear: () => set([]),
  };
}
