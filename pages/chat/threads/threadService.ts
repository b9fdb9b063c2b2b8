import type { SupabaseClient } from '@supabase/supabase-js';
import type { PlainResult } from '#core/values/plainResult.ts';

export interface ThreadSummary {
  readonly replyCount: number;
  readonly unreadCount: number;
  readonly lastReplyAt?: string;
}

/** A side conversation on one message of a channel. */
export interface ThreadRecord {
  readonly id: string;
  readonly communityId: string;
  readonly channelId: string;
  readonly parentMessageId: string;
  readonly name: string;
  readonly createdBy: string;
  readonly createdAt: string;
  /** An archived thread takes no replies. */
  readonly archivedAt?: string;
  readonly summary?: ThreadSummary;
}

export interface ThreadMessage {
  readonly id: string;
  readonly threadId: string;
  readonly authorId: string;
  readonly body: string;
  readonly createdAt: string;
}

export interface ThreadOpening {
  readonly communityId: string;
  readonly channelId: string;
  readonly parentMessageId: string;
  readonly name: string;
  readonly createdBy: string;
  /** Without it only a thread that is there already opens. */
  readonly canCreate: boolean;
}

export interface ThreadReply {
  readonly thread: ThreadRecord;
  readonly authorId: string;
  readonly body: string;
  readonly canSend: boolean;
}

/** More is refused: a reply never loses its end. */
export const longestThreadReply = 4_000;

export interface ThreadService {
  openOrCreate(opening: ThreadOpening): Promise<PlainResult<ThreadRecord>>;
  /** The last 100 replies, the oldest first. */
  listMessages(threadId: string): Promise<PlainResult<readonly ThreadMessage[]>>;
  getSummary(threadId: string): Promise<PlainResult<ThreadSummary>>;
  markRead(threadId: string): Promise<void>;
  /** Sending the same text again after a failure never stores it twice. */
  sendMessage(reply: ThreadReply): Promise<PlainResult<ThreadMessage>>;
  subscribe(threadId: string, listener: (reply: ThreadMessage) => void, client?: SupabaseClient): () => void;
}

export declare const threadService: ThreadService;
