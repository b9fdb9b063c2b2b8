import { reuseKnown } from '#core/state/changeRecords.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import type { LiveChatMessage } from '../liveChatMessage.ts';
import type { Stretch } from './readStretch.ts';

export interface MessageList extends ReadableStore<readonly LiveChatMessage[]> {
  add(message: LiveChatMessage): void;
  /** For good: neither a late stretch nor a late answer brings it back. */
  remove(id: string): void;
  /**
   * Call it before a stretch is asked for: what comes until then may not be in it. Answers up to which time nothing is
   * missing, whatever came one by one behind it. Where some may have been taken away unheard, all have to be read again.
   */
  awaitStretch(isAfterGap: boolean): string | undefined;
  takeStretch(stretch: Stretch): void;
  clear(): void;
}

const mostKept = 200;

const inOrder = (messages: Iterable<LiveChatMessage>): readonly LiveChatMessage[] =>
  [...messages]
    .sort(({ createdAt: one }, { createdAt: other }) => Number(one > other) - Number(one < other))
    .slice(-mostKept);

/** The end of a conversation, of which some comes one by one and some in stretches. Messages stay the same records. */
export function createMessageList(): MessageList {
  const { getSnapshot, subscribe, set, update } = createStore<readonly LiveChatMessage[]>([]);
  const removed = new Set<string>();
  let fresh: LiveChatMessage[] = [];
  let completeUntil: string | undefined;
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
    awaitStretch(isAfterGap) {
      fresh = [];
      return isAfterGap ? getSnapshot()[0]?.createdAt : completeUntil;
    },
    takeStretch({ messages, joinsAt = '' }) {
      completeUntil = messages.at(-1)?.createdAt ?? '';
      const earlier = getSnapshot().filter(({ createdAt }) => createdAt < joinsAt);
      const byId = new Map([...earlier, ...messages, ...fresh].map(message => [message.id, message]));
      for (const id of removed) byId.delete(id);
      update(known => reuseKnown(known, inOrder(byId.values())));
    },
    clear() {
      completeUntil = undefined;
      set([]);
    },
  };
}
