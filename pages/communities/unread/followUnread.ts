import type { SupabaseClient } from '@supabase/supabase-js';
import { uniqueRealtimeSubscription } from '#core/realtime/uniqueRealtimeSubscription.ts';
import { inParts } from '#core/values/inParts.ts';

export interface WrittenMessage {
  readonly community_id: string;
  readonly channel_id: string;
  readonly thread_id: string | null;
  readonly author_id: string;
  readonly body: string;
}

interface UnreadNews {
  userId: string;
  communityIds: readonly string[];
  onWritten(message: WrittenMessage): void;
  /** Something that was written in this channel is corrected or gone. */
  onChanged(channelId: string): void;
  /** The person has read further in this channel, here or on another device. Not every backend says in which. */
  onRead(channelId: string | undefined): void;
  /** Whatever was written before has to be counted. */
  onJoined(): void;
}

/** The backend takes no longer list in one filter. */
const mostIds = 100;

/** Hears of everything that is written in many communities, with one subscription. */
export const followUnread = (client: SupabaseClient, news: UnreadNews): (() => void) =>
  uniqueRealtimeSubscription(
    client,
    'unread',
    news.userId,
    channel => {
      const { userId, communityIds } = news;
      for (const ids of inParts(communityIds, mostIds)) {
        const filter = `community_id=in.(${ids.join()})`;
        channel.on<WrittenMessage>(
          'postgres_changes',
          { event: 'INSERT', schema: 'public', table: 'messages', filter },
          ({ new: row }) => news.onWritten(row),
        );
        channel.on<WrittenMessage>(
          'postgres_changes',
          { event: 'UPDATE', schema: 'public', table: 'messages', filter },
          ({ new: row }) => news.onChanged(row.channel_id),
        );
      }
      const readStates = { schema: 'public', table: 'read_states', filter: `user_id=eq.${userId}` };
      channel.on<{ channel_id?: string }>('postgres_changes', { event: '*', ...readStates }, ({ new: row }) => {
        news.onRead('channel_id' in row ? row.channel_id : undefined);
      });
    },
    { onJoined: news.onJoined },
  );
