import type { FoundExtras } from '#chat/history/channelSource.ts';
import type { WorkspaceMessage } from '#chat/history/workspaceMessage.ts';
import type { MessageReaction } from '#chat/messages/channelMessage.ts';
import type { MessagePage, MessageQuery } from '#chat/messages/messagePage.ts';
import { ask } from '#core/backend/ask.ts';
import { readByIds } from '#core/backend/bulkReads.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { type DirectAttachmentRow, mapDirectAttachmentRow } from '../records/directAttachment.ts';
import { type DirectMessageRecord, directMessageColumns, mapDirectMessageRow } from '../records/directMessage.ts';
import { toChannelMessage, toCreationTime } from './directPlace.ts';
import { toWorkspaceAttachment } from './toWorkspaceAttachment.ts';

type Client = Pick<ServiceBackend, 'getClient'>;

const usualLength = 50;
const refusal = failure('REQUEST_FAILED', 'Could not load direct messages.');
/** The backend goes back from a time and an id, or begins anew. No message comes before this one at the same time. */
const lowestId = '00000000-0000-0000-0000-000000000000';

/** A page of a conversation, in any direction, as channels have them. */
export async function getDirectMessagesPage(backend: Client, query: MessageQuery): Promise<ServiceResult<MessagePage>> {
  const { channelId: conversationId, limit = usualLength, beforeSequence, afterSequence, includeMessageId } = query;
  const isForward = afterSequence !== undefined;
  const answer = await (isForward
    ? readAfter(backend, conversationId, afterSequence, limit + 1)
    : readBefore(backend, conversationId, beforeSequence, limit + 1));
  if (!answer.ok) return answer;
  const rows = answer.data;
  const hasMore = rows.length > limit;
  // The one too many lies at the far end. Whatever was written in the same moment comes with it, on the next page.
  const next = hasMore ? rows.at(isForward ? -1 : 0)?.created_at : undefined;
  const whole = rows.filter(({ created_at }) => created_at !== next);
  const page = whole.length ? whole : rows;
  const isMissing = includeMessageId !== undefined && !page.some(({ id }) => id === includeMessageId);
  const wanted = isMissing ? await readOne(backend, conversationId, includeMessageId) : undefined;
  const items = [...(wanted ? [wanted] : []), ...page].map(row => toChannelMessage(mapDirectMessageRow(row)));
  const nextCursor = hasMore && !isForward ? (page[0]?.created_at ?? null) : null;
  return { ok: true, data: { items, nextCursor, previousCursor: null, hasMore, limit: hasMore ? page.length : limit } };
}

/** The oldest first, as all of these. */
const readBefore = ({ getClient }: Client, conversationId: string, sequence: number | undefined, limit: number) =>
  ask(
    getClient,
    async client => {
      const before = sequence === undefined ? null : toCreationTime(sequence);
      const answer = await client.rpc('list_direct_messages', {
        target_conversation_id: conversationId,
        before_created_at: before,
        before_message_id: before && lowestId,
        result_limit: limit,
      });
      if (answer.error?.code !== 'PGRST202') return answer;
      // A backend without the procedure has the table all the same.
      const all = client.from('direct_messages').select<string, DirectMessageRecord>(directMessageColumns);
      const wanted = all.eq('conversation_id', conversationId).order('created_at', { ascending: false }).limit(limit);
      return before ? wanted.lt('created_at', before) : wanted;
    },
    refusal,
    (rows: DirectMessageRecord[] | null) => (rows ?? []).toReversed(),
  );

const readAfter = ({ getClient }: Client, conversationId: string, sequence: number, limit: number) =>
  ask(
    getClient,
    client =>
      client
        .from('direct_messages')
        .select<string, DirectMessageRecord>(directMessageColumns)
        .eq('conversation_id', conversationId)
        .gt('created_at', toCreationTime(sequence))
        .order('created_at')
        .limit(limit),
    refusal,
  );

async function readOne({ getClient }: Client, conversationId: string, id: string) {
  const answer = await ask(
    getClient,
    client =>
      client
        .from('direct_messages')
        .select<string, DirectMessageRecord>(directMessageColumns)
        .match({ conversation_id: conversationId, id }),
    refusal,
  );
  return answer.ok ? answer.data[0] : undefined;
}

interface ReactionRow {
  message_id: string;
  user_id: string;
  emoji: string;
}

/** The files and reactions of messages. */
export async function readDirectExtras(
  { getClient }: Client,
  userId: string,
  messageIds: readonly string[],
): Promise<FoundExtras> {
  const client = getClient();
  if (!client || !messageIds.length) return { found: new Map(), isWhole: true };
  const [files, reactions] = await Promise.all([
    readByIds<DirectAttachmentRow>(messageIds, ids =>
      client
        .from('direct_message_attachments')
        .select(
          'id, message_id, url, storage_path, file_name, mime_type, size_bytes, file_size, width, height, created_at',
        )
        .in('message_id', ids),
    ),
    readByIds<ReactionRow>(messageIds, ids =>
      client
        .from('direct_message_reactions')
        .select('message_id, user_id, emoji')
        .in('message_id', ids)
        .order('created_at'),
    ),
  ]);
  const filesOf = Map.groupBy(files.data, row => row.message_id);
  const reactionsOf = Map.groupBy(reactions.data, row => row.message_id);
  const extras = messageIds.map(id => {
    const attachments = filesOf.get(id)?.map(row => toWorkspaceAttachment(mapDirectAttachmentRow(row)));
    const extra: Partial<WorkspaceMessage> = {
      ...(attachments && { attachments }),
      ...(!reactions.error && { reactions: countReactions(reactionsOf.get(id) ?? [], userId) }),
    };
    return [id, extra] as const;
  });
  return { found: new Map(extras), isWhole: !files.error && !reactions.error };
}

const countReactions = (rows: readonly ReactionRow[], userId: string): MessageReaction[] =>
  [...Map.groupBy(rows, row => row.emoji)].map(([emoji, all]) => ({
    emoji,
    count: all.length,
    reactedByCurrentUser: all.some(row => row.user_id === userId),
  }));
