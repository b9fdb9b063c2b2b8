import { type MessageExtrasService, messageExtrasService } from '#chat/messages/messageExtrasService.ts';
import { ask } from '#core/backend/ask.ts';
import { readByIds } from '#core/backend/bulkReads.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { MentionFeedItem } from '../items/mentionFeedItem.ts';
import type { FeedReader } from './feedReader.ts';
import { type FeedMessageRow, type FeedRow, toFeedItem } from './feedRow.ts';

const refusals = {
  load: failure('MENTION_FEED_LOAD_FAILED', 'Corvela could not load Mention Feed.'),
  verify: failure('MENTION_FEED_LOAD_FAILED', 'Corvela could not verify the current Feed messages.'),
};
const messageColumns = 'id, body, community_id, channel_id, author_id, created_at, edited_at, deleted_at, sequence';
const readRows = (rows: unknown) => (Array.isArray(rows) ? (rows as FeedRow[]) : undefined);

/** The feed knows what belongs in it; what a post says and whether it still stands, its message does. */
export function createMentionFeedService(
  { getClient }: Pick<ServiceBackend, 'getClient'>,
  extras: MessageExtrasService = messageExtrasService,
): FeedReader {
  async function complete(rows: readonly FeedRow[]): Promise<ServiceResult<MentionFeedItem[]>> {
    const ids = rows.map(row => row.message_id);
    const readMessages = ask(
      getClient,
      client => readByIds<FeedMessageRow>(ids, slice => client.from('messages').select(messageColumns).in('id', slice)),
      refusals.verify,
    );
    const [messages, more] = await Promise.all([readMessages, extras.list(ids)]);
    if (!messages.ok) return messages;
    const messageOf = new Map(messages.data.map(message => [message.id, message]));
    const items = rows.flatMap(row => {
      const item = toFeedItem(row, messageOf.get(row.message_id));
      if (!item || !more.ok) return item ? [{ ...item, lacksExtras: true as const }] : [];
      const { poll, sharedEvent } = more.data.get(row.message_id) ?? {};
      return [{ ...item, ...(poll && { poll }), ...(sharedEvent && { sharedEvent }) }];
    });
    return { ok: true, data: items };
  }

  return {
    async listPage({ limit, cursor }) {
      const [cursor_created_at = null, cursor_message_id = null] = cursor?.split(' ') ?? [];
      const answer = await ask(
        getClient,
        client => client.rpc('list_mention_feed', { cursor_created_at, cursor_message_id, result_limit: limit + 1 }),
        refusals.load,
        readRows,
      );
      if (!answer.ok) return answer;
      const rows = answer.data.slice(0, limit);
      const hasMore = answer.data.length > limit;
      const items = await complete(rows);
      if (!items.ok) return items;
      return { ok: true, data: { items: items.data, hasMore, nextCursor: hasMore ? writeCursor(rows.at(-1)!) : null } };
    },

    async listSources({ messageIds }) {
      const answer = await ask(
        getClient,
        client => client.rpc('list_mention_feed_sources', { target_message_ids: messageIds }),
        refusals.load,
        readRows,
      );
      if (!answer.ok) return answer;
      // Each post once, and none that nobody asked for.
      const rows = new Map(answer.data.map(row => [row.message_id, row]));
      return complete([...rows.values()].filter(row => messageIds.includes(row.message_id)));
    },
  };
}

export const mentionFeedService = createMentionFeedService(serviceBackend);

/** Where a page ended: the time and the id of its last post. */
const writeCursor = ({ created_at, message_id }: FeedRow): string => `${created_at} ${message_id}`;
