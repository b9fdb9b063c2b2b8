import type { RealtimePostgresChangesPayload } from '@supabase/supabase-js';
import { getSupabaseClient } from '../backend/supabaseClient.ts';
import { realtimeTopics } from './realtimeTopics.ts';

/** Subscribers set "idle" and "connecting" themselves; the client's own states give the rest. */
export type RealtimeChannelStatus = 'idle' | 'connecting' | 'connected' | 'reconnecting' | 'disconnected';

type MessageRow = Record<string, unknown>;

export interface ChannelMessagesOptions<Message> {
  communityId: string;
  channelId: string;
  subscriptionTopic?: string;
  /** Turns a row of the table `messages` into the message that the listeners get. */
  toMessage(row: MessageRow): Message;
  onInsert?(message: Message): void;
  onUpdate?(message: Message): void;
  /** Only the id can be relied on, and it may belong to another channel. */
  onDelete?(message: Message): void;
  onStatusChange?(status: RealtimeChannelStatus): void;
  onError?(message: string): void;
}

const lostStates = ['CLOSED', 'CHANNEL_ERROR', 'TIMED_OUT'];

/** Null when the client's state changes nothing. */
export function mapSubscribeStatus(state: string, wasConnected: boolean): RealtimeChannelStatus | null {
  if (state === 'SUBSCRIBED') return 'connected';
  if (!lostStates.includes(state)) return null;
  return wasConnected ? 'reconnecting' : 'disconnected';
}

/** Follows one channel's messages; replies in threads are left out. Answers the function that ends it. */
export function subscribeToChannelMessages<Message>(
  options: ChannelMessagesOptions<Message>,
  client = getSupabaseClient(),
): () => void {
  const { communityId, channelId, toMessage, onStatusChange } = options;
  if (!client) {
    onStatusChange?.('disconnected');
    options.onError?.('Supabase Realtime is unavailable because the Supabase client is not configured.');
    return () => {};
  }
  onStatusChange?.('connecting');
  const listeners = { INSERT: options.onInsert, UPDATE: options.onUpdate, DELETE: options.onDelete };
  const tell = (change: RealtimePostgresChangesPayload<MessageRow>) => {
    const row: MessageRow = change.eventType === 'DELETE' ? change.old : change.new;
    if (!row.thread_id) listeners[change.eventType]?.(toMessage(row));
  };
  let wasConnected = false;
  const channel = client
    .channel(options.subscriptionTopic ?? realtimeTopics.messages(communityId, channelId))
    .on(
      'postgres_changes',
      { event: '*', schema: 'public', table: 'messages', filter: `channel_id=eq.${channelId}` },
      tell,
    )
    .subscribe(state => {
      const status = mapSubscribeStatus(state, wasConnected);
      wasConnected ||= status === 'connected';
      if (status) onStatusChange?.(status);
    });
  return () => void client.removeChannel(channel);
}
