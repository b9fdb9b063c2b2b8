import { createUnconfirmedSends } from '#chat/messages/unconfirmedSends.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';

/** A message of one's own that doesn't stand in the chat yet. */
export interface LiveChatSend {
  /** The client message id: the backend stores the message once under it. */
  readonly id: string;
  readonly body: string;
  /** Why it didn't get there. Without one it is on its way. */
  readonly refusal?: string;
}

interface Written {
  readonly draft: string;
  readonly sends: readonly LiveChatSend[];
}

/** What somebody writes, until it stands in the chat. */
export interface ChatWriting extends ReadableStore<Written> {
  write(draft: string): void;
  /** The draft, unless something else is still on its way. */
  send(): void;
  sendAgain(id: string): void;
  /** Takes it back into the draft. */
  edit(id: string): void;
  /** The message under this id stands in the chat, also when the answer to its sending was lost. */
  confirm(id: string | null): void;
}

export const longestMessage = 2000;

/** `post` answers whether the backend has the message. */
export function createChatWriting(post: (send: LiveChatSend) => Promise<ServiceResult>): ChatWriting {
  const { getSnapshot, subscribe, update } = createStore<Written>({ draft: '', sends: [] });
  const unconfirmed = createUnconfirmedSends();
  const change = (news: Partial<Written>) => update(known => ({ ...known, ...news }));

  function drop(id: string | null): LiveChatSend | undefined {
    const { sends } = getSnapshot();
    const dropped = sends.find(send => send.id === id);
    if (dropped) change({ sends: sends.filter(send => send !== dropped) });
    return dropped;
  }
  function confirm(id: string | null): void {
    const sent = drop(id);
    if (sent) unconfirmed.settle(sent.body);
  }
  async function deliver({ id, body }: LiveChatSend): Promise<void> {
    change({ sends: [...getSnapshot().sends.filter(send => send.id !== id), { id, body }] });
    const answer = await post({ id, body });
    if (answer.ok) return confirm(id);
    const { code: refusal } = answer.error;
    // It may have arrived all the same, and stands in the chat by now.
    change({ sends: getSnapshot().sends.map(send => (send.id === id ? { ...send, refusal } : send)) });
  }

  return {
    getSnapshot,
    subscribe,
    confirm,
    write: draft => change({ draft: draft.slice(0, longestMessage) }),
    send() {
      const { draft, sends } = getSnapshot();
      const body = draft.trim();
      if (!body || sends.some(({ refusal }) => !refusal)) return;
      change({ draft: '' });
      void deliver({ id: unconfirmed.idFor(body), body });
    },
    sendAgain(id) {
      const send = getSnapshot().sends.find(known => known.id === id);
      if (send?.refusal) void deliver(send);
    },
    edit(id) {
      const taken = drop(id);
      const { draft } = getSnapshot();
      if (taken) change({ draft: [taken.body, draft.trim()].filter(Boolean).join(' ').slice(0, longestMessage) });
    },
  };
}
