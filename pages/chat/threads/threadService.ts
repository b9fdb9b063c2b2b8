import type { RealtimeChannel, SupabaseClient } from '@supabase/supabase-js';
import { readUserId, type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { uniqueRealtimeSubscription } from '#core/realtime/uniqueRealtimeSubscription.ts';
import { cutText } from '#core/values/cutText.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { type PlainResult, refusal } from '#core/values/plainResult.ts';
import { createUnconfirmedSends } from '../messages/unconfirmedSends.ts';
import { demoThreads } from './demo/demoThreads.ts';
import {
  mapThreadMessageRow,
  mapThreadRow,
  readThreadSummary,
  type ThreadMessageRow,
  type ThreadRow,
  threadMessageColumns,
} from './records/threadRows.ts';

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

interface ThreadReply {
  readonly thread: ThreadRecord;
  readonly authorId: string;
  readonly body: string;
  readonly canSend: boolean;
}

/** More is refused: a reply never loses its end. */
export const longestThreadReply = 4_000;

export interface ThreadNews {
  onReply(reply: ThreadMessage): void;
  /** From here on replies are told; the earlier ones are to be read, also after a lost connection. */
  onJoined?(): void;
}

export interface ThreadService {
  openOrCreate(opening: ThreadOpening): Promise<PlainResult<ThreadRecord>>;
  /** The last 100 replies, the oldest first. */
  listMessages(threadId: string): Promise<PlainResult<readonly ThreadMessage[]>>;
  getSummary(threadId: string): Promise<PlainResult<ThreadSummary>>;
  markRead(threadId: string): Promise<void>;
  /** Sending the same text again after a failure never stores it twice. */
  sendMessage(reply: ThreadReply): Promise<PlainResult<ThreadMessage>>;
  subscribe(threadId: string, news: ThreadNews, client?: SupabaseClient): () => void;
}

const longestName = 100;
const mostReplies = 100;

export function createThreadService({
  getClient,
  isDemo,
}: Pick<ServiceBackend, 'getClient' | 'isDemo'>): ThreadService {
  const unconfirmed = createUnconfirmedSends();

  async function getSummary(threadId: string): Promise<PlainResult<ThreadSummary>> {
    if (isDemo) return { ok: true, data: demoThreads.summarize(threadId) };
    const client = getClient();
    if (!client) return refusal('Thread summary is unavailable.');
    const { data, error } = await client.rpc('get_thread_summary', { target_thread_id: threadId });
    return error ? refusal('Could not load thread summary.') : { ok: true, data: readThreadSummary(data) };
  }

  return {
    getSummary,

    async openOrCreate(opening) {
      const name = cutText(opening.name.trim(), longestName) || 'Message thread';
      if (isDemo) {
        return opening.canCreate || demoThreads.has(opening.parentMessageId)
          ? { ok: true, data: demoThreads.open({ ...opening, name }) }
          : refusal('You can view existing threads but cannot start one in this channel.');
      }
      const client = getClient();
      if (!client) return refusal('Threads are unavailable.');
      if ((await readUserId(client)) !== opening.createdBy) return refusal('Sign in again before opening a thread.');
      const { data, error } = await client.rpc('open_or_create_thread', {
        target_community_id: opening.communityId,
        target_channel_id: opening.channelId,
        target_parent_message_id: opening.parentMessageId,
        thread_name: name,
      });
      if (error || !isRecord(data)) return refusal('Corvela could not open this thread.');
      const thread = mapThreadRow(data as unknown as ThreadRow);
      const summary = await getSummary(thread.id);
      return { ok: true, data: summary.ok ? { ...thread, summary: summary.data } : thread };
    },

    async listMessages(threadId) {
      if (isDemo) return { ok: true, data: demoThreads.listMessages(threadId).slice(-mostReplies) };
      const client = getClient();
      if (!client) return refusal('Thread messages are unavailable.');
      const { data, error } = await client
        .from('messages')
        .select<string, ThreadMessageRow>(threadMessageColumns)
        .eq('thread_id', threadId)
        .is('deleted_at', null)
        .order('created_at', { ascending: false })
        .limit(mostReplies);
      if (error) return refusal('Corvela could not load thread messages.');
      return { ok: true, data: data.map(row => mapThreadMessageRow(row, threadId)).reverse() };
    },

    async markRead(threadId) {
      if (isDemo) demoThreads.markRead(threadId);
      else await getClient()?.rpc('mark_thread_read', { target_thread_id: threadId });
    },

    async sendMessage({ thread, authorId, body: written, canSend }) {
      const body = written.trim();
      if (!canSend) return refusal('You do not have permission to reply in this thread.');
      if (!body) return refusal('Thread reply cannot be empty.');
      if (body.length > longestThreadReply) return refusal('Message must be 4000 characters or fewer.');
      if (thread.archivedAt) return refusal('This thread is archived.');
      if (isDemo) return { ok: true, data: demoThreads.send(thread.id, authorId, body) };
      const client = getClient();
      if (!client) return refusal('Thread replies are unavailable.');
      if ((await readUserId(client)) !== authorId) return refusal('Sign in again before replying.');
      const text = JSON.stringify([authorId, thread.id, body]);
      const { data, error } = await client.rpc('send_thread_message', {
        target_thread_id: thread.id,
        message_body: body,
        target_client_message_id: unconfirmed.idFor(text),
      });
      if (error || !isRecord(data)) return refusal('Corvela could not send this thread reply.');
      unconfirmed.settle(text);
      return { ok: true, data: mapThreadMessageRow(data as unknown as ThreadMessageRow, thread.id) };
    },

    subscribe(threadId, news, given) {
      const client = given ?? (isDemo ? null : getClient());
      if (!client) return () => {};
      const replies = {
        event: 'INSERT',
        schema: 'public',
        table: 'messages',
        filter: `thread_id=eq.${threadId}`,
      } as const;
      let isActive = true;
      const listen = (channel: RealtimeChannel) => {
        channel.on<ThreadMessageRow>('postgres_changes', replies, change => {
          if (isActive) news.onReply(mapThreadMessageRow(change.new, threadId));
        });
      };
      const leave = uniqueRealtimeSubscription(client, 'thread', threadId, listen, {
        onJoined: () => isActive && news.onJoined?.(),
      });
      return () => {
        isActive = false;
        leave();
      };
    },
  };
}

export const threadService = createThreadService(serviceBackend);
