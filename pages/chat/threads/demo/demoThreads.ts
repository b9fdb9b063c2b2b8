import { localPageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import type { ThreadSummary } from '../../messages/threadSummary.ts';
import type { ThreadMessage, ThreadOpening, ThreadRecord } from '../threadService.ts';

const storageKey = 'zuvan.threads.v2';
const now = () => new Date().toISOString();

interface Stored {
  readonly threads: readonly ThreadRecord[];
  readonly messages: readonly ThreadMessage[];
  /** When each thread was last read. */
  readonly readAt: Readonly<Record<string, string>>;
}

/** The threads of the demo data, on this device. */
export const demoThreads = {
  open({ canCreate: _, ...opening }: ThreadOpening): ThreadRecord {
    const stored = read();
    const known = stored.threads.find(thread => thread.parentMessageId === opening.parentMessageId);
    if (known) return { ...known, summary: summarize(known.id) };
    const thread = { ...opening, id: `thread-${crypto.randomUUID()}`, createdAt: now() };
    write({ ...stored, threads: [...stored.threads, thread] });
    return { ...thread, summary: summarize(thread.id) };
  },
  has: (parentMessageId: string): boolean => read().threads.some(thread => thread.parentMessageId === parentMessageId),
  listMessages,
  summarize,
  markRead(threadId: string): void {
    const stored = read();
    write({ ...stored, readAt: { ...stored.readAt, [threadId]: now() } });
  },
  send(threadId: string, authorId: string, body: string): ThreadMessage {
    const stored = read();
    const message = { id: `thread-message-${crypto.randomUUID()}`, threadId, authorId, body, createdAt: now() };
    write({ ...stored, messages: [...stored.messages, message] });
    return message;
  },
};

function listMessages(threadId: string): ThreadMessage[] {
  return read().messages.filter(message => message.threadId === threadId);
}

function summarize(threadId: string): ThreadSummary {
  const replies = listMessages(threadId);
  const readAt = read().readAt[threadId] ?? '';
  const lastReplyAt = replies.at(-1)?.createdAt;
  return {
    replyCount: replies.length,
    unreadCount: replies.filter(reply => reply.createdAt > readAt).length,
    ...(lastReplyAt && { lastReplyAt }),
  };
}

function read(): Stored {
  const stored = localPageStorage.readJson(storageKey);
  const { threads, messages, readAt } = isRecord(stored) ? stored : {};
  return {
    threads: Array.isArray(threads) ? threads : [],
    messages: Array.isArray(messages) ? messages : [],
    readAt: isRecord(readAt) ? (readAt as Stored['readAt']) : {},
  };
}

const write = (stored: Stored): void => void localPageStorage.writeJson(storageKey, stored);
