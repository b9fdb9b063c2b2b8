import type { SupabaseClient } from '@supabase/supabase-js';
import { lookRegularly } from '#core/realtime/lookRegularly.ts';
import { uniqueRealtimeSubscription } from '#core/realtime/uniqueRealtimeSubscription.ts';

interface ChatListeners {
  onMessage(row: Readonly<Record<string, unknown>>): void;
  onRemoval(messageId: string): void;
  /** Something has changed that only a new look can tell. */
  onChange(): void;
  /** Nobody has listened for a while, or nobody does from now on. */
  onGap(): void;
}

type Row = Readonly<Record<string, unknown>>;
const schema = 'public';
const safetyNet = 15_000;

/** Hears of what happens in the chat of one stream, and now and then looks anyway. Answers the function that ends it. */
export function followChat(client: SupabaseClient, sessionId: string, listeners: ChatListeners): () => void {
  const { onMessage, onRemoval, onChange, onGap } = listeners;
  let revision: unknown;
  const close = uniqueRealtimeSubscription(
    client,
    'live-watch-chat',
    sessionId,
    channel => {
      const messages = { schema, table: 'live_channel_chat_messages_v1', filter: `session_id=eq.${sessionId}` };
      const session = { schema, table: 'community_live_screen_sessions', filter: `id=eq.${sessionId}` };
      channel.on<Row>('postgres_changes', { ...messages, event: '*' }, change => {
        if (change.eventType === 'DELETE') onRemoval(String(change.old.id));
        else onMessage(change.new);
      });
      channel.on<Row>('postgres_changes', { ...session, event: 'UPDATE' }, change => {
        // The old row holds nothing but its key, and the stream changes with every viewer.
        const { channel_chat_revision: next } = change.new;
        if (revision !== undefined && revision !== next) onChange();
        revision = next;
      });
    },
    {
      onJoined: onGap,
      onStatus: status => (status === 'reconnecting' || status === 'disconnected') && onGap(),
    },
  );
  const rest = lookRegularly(onChange, safetyNet);
  return () => {
    close();
    rest();
  };
}
