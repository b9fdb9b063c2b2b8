import type { PostgrestError, SupabaseClient } from '@supabase/supabase-js';
import {
  CHANNEL_MESSAGE_COLUMNS,
  type ChannelMessage,
  type ChannelMessageRow,
  mapChannelMessageRow,
} from '../channelMessage.ts';
import type { MessagePage, MessageQuery } from '../messagePage.ts';

const usualLimit = 50;
const largestLimit = 100;

/** Raises what the backend refuses with. */
export async function readMessagePage(client: SupabaseClient, query: MessageQuery): Promise<MessagePage> {
  const limit = Math.min(Math.max(Math.floor(query.limit || usualLimit), 1), largestLimit);
  const rows = await readRows(client, query, limit + 1);
  const page = rows.slice(0, limit).map(mapChannelMessageRow);
  const isForward = query.afterSequence !== undefined;
  const items = isForward ? page : page.reverse();
  const hasMore = rows.length > limit;
  return {
    items: await withTarget(client, query, items),
    nextCursor: isForward || hasMore ? (items[0]?.createdAt ?? null) : null,
    previousCursor: null,
    hasMore,
    limit,
  };
}

/** In the direction that was asked for, from the place nearest to it. */
async function readRows(client: SupabaseClient, query: MessageQuery, count: number): Promise<ChannelMessageRow[]> {
  const { beforeSequence, afterSequence, before } = query;
  if (afterSequence !== undefined) {
    return read(ofPlace(client, query).gt('sequence', afterSequence).order('sequence').limit(count));
  }
  if (beforeSequence === undefined) {
    const newest = ofPlace(client, query).order('sequence', { ascending: false, nullsFirst: false });
    const bounded = before === undefined ? newest : newest.lt('created_at', before);
    return read(bounded.order('created_at', { ascending: false }).limit(count));
  }
  const earlier = ofPlace(client, query).lt('sequence', beforeSequence).order('sequence', { ascending: false });
  const rows = await read(earlier.limit(count));
  if (rows.length === count) return rows;
  // The oldest messages of a channel may have no sequence.
  const oldest = ofPlace(client, query).is('sequence', null).order('created_at', { ascending: false });
  return [...rows, ...(await read(oldest.limit(count - rows.length)))];
}

/** The newest page begins with the message that somebody wants to see, however far back it lies. */
async function withTarget(
  client: SupabaseClient,
  query: MessageQuery,
  items: ChannelMessage[],
): Promise<ChannelMessage[]> {
  const { includeMessageId: id, before, beforeSequence, afterSequence, threadId } = query;
  const isNewest = [before, beforeSequence, afterSequence, threadId].every(bound => bound === undefined);
  if (!id || !isNewest || items.some(message => message.id === id)) return items;
  const [target] = await read(ofPlace(client, query).eq('id', id).is('deleted_at', null));
  return target ? [mapChannelMessageRow(target), ...items] : items;
}

function ofPlace(client: SupabaseClient, { communityId, channelId, threadId }: MessageQuery) {
  const rows = client
    .from('messages')
    .select<string, ChannelMessageRow>(CHANNEL_MESSAGE_COLUMNS)
    .eq('community_id', communityId)
    .eq('channel_id', channelId);
  return threadId ? rows.eq('thread_id', threadId) : rows.is('thread_id', null);
}

async function read(
  rows: PromiseLike<{ data: ChannelMessageRow[] | null; error: PostgrestError | null }>,
): Promise<ChannelMessageRow[]> {
  const { data, error } = await rows;
  if (error) throw error;
  return data ?? [];
}
