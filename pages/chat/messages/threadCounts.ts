import { readAllRows, readByIds } from '#core/backend/bulkReads.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { createLimiter } from '#core/state/createLimiter.ts';
import type { MessageExtras } from '../history/workspaceMessage.ts';
import type { OpenedThreads } from './openedThreads.ts';
import { type MessageThread, readThreadSummary } from './threadSummary.ts';

interface ReplyRow {
  id: string;
  reply_to_message_id: string;
  thread_id: string;
  author_id: string;
  created_at: string;
}

interface FoundExtras {
  readonly found: ReadonlyMap<string, MessageExtras>;
  /** Nothing that could be there is missing. */
  readonly isWhole: boolean;
}

const atOnce = 4;

/** For a backend that doesn't say which messages have threads: finds their replies, and counts them. */
export function createThreadCounts({
  getClient,
  opened,
}: Pick<ServiceBackend, 'getClient'> & { opened: Pick<OpenedThreads, 'list'> }) {
  const inTurn = createLimiter(atOnce);
  /** A backend that has told of one thread tells of all. */
  let isTold = false;

  const listReplies = (messageIds: readonly string[]) =>
    readByIds<ReplyRow>(messageIds, ids =>
      readAllRows((from, to) =>
        getClient()!
          .from('messages')
          .select('id, reply_to_message_id, thread_id, author_id, created_at')
          .in('reply_to_message_id', ids)
          .not('thread_id', 'is', null)
          .is('deleted_at', null)
          .order('created_at')
          .order('id')
          .range(from, to),
      ),
    );

  async function count(threadId: string, replies: readonly ReplyRow[]): Promise<MessageThread> {
    const summary = await inTurn(async () => getClient()?.rpc('get_thread_summary', { target_thread_id: threadId }));
    const latest = replies.toReversed();
    const counted = { replyCount: replies.length, lastReplyAt: latest[0]?.created_at };
    return {
      ...readThreadSummary(summary?.data ?? counted),
      authorIds: [...new Set(latest.map(reply => reply.author_id))].slice(0, 3),
    };
  }

  /** Adds the threads of these messages to what hangs on them. */
  return async (messageIds: readonly string[], extras: FoundExtras): Promise<FoundExtras> => {
    isTold ||= [...extras.found.values()].some(({ thread }) => thread);
    if (isTold || !getClient() || !messageIds.length) return extras;
    const { data, error } = await listReplies(messageIds);
    const replies = Map.groupBy(data, row => row.reply_to_message_id);
    const threads = new Map([
      ...opened.list(messageIds),
      ...data.map(row => [row.reply_to_message_id, row.thread_id] as const),
    ]);
    const found = await Promise.all(
      [...threads].map(async ([id, threadId]) => {
        const thread = await count(threadId, replies.get(id) ?? []);
        return [id, { ...extras.found.get(id), thread }] as const;
      }),
    );
    return { found: new Map([...extras.found, ...found]), isWhole: extras.isWhole && !error };
  };
}
