import { isRecord } from '#core/values/isRecord.ts';

export interface ThreadSummary {
  readonly replyCount: number;
  readonly unreadCount: number;
  readonly lastReplyAt?: string;
}

/** What a message says of the thread that hangs on it. */
export interface MessageThread extends ThreadSummary {
  /** The latest to answer, three at most. */
  readonly authorIds: readonly string[];
}

export function readThreadSummary(reply: unknown): ThreadSummary {
  const { replyCount, unreadCount, lastReplyAt } = isRecord(reply) ? reply : {};
  return {
    replyCount: readCount(replyCount),
    unreadCount: readCount(unreadCount),
    ...(typeof lastReplyAt === 'string' && { lastReplyAt }),
  };
}

export function readMessageThread(reply: unknown): MessageThread | undefined {
  if (!isRecord(reply)) return undefined;
  const authorIds = Array.isArray(reply.authorIds) ? reply.authorIds.map(String) : [];
  return { ...readThreadSummary(reply), authorIds };
}

const readCount = (value: unknown): number => (typeof value === 'number' && value > 0 ? value : 0);
