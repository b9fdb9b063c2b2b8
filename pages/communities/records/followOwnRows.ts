import type { SupabaseClient } from '@supabase/supabase-js';
import { uniqueRealtimeSubscription } from '#core/realtime/uniqueRealtimeSubscription.ts';

interface OwnRows {
  readonly userId: string;
  readonly table: string;
  /** Begins the name of the channel. */
  readonly topic: string;
}

/** Tells when rows about one person change, and when they may have while the connection was away. Answers how to stop. */
export function followOwnRows(
  client: SupabaseClient | null | undefined,
  { userId, table, topic }: OwnRows,
  onChange: () => void,
): () => void {
  if (!client) return () => {};
  const changes = { event: '*', schema: 'public', table, filter: `user_id=eq.${userId}` } as const;
  return uniqueRealtimeSubscription(
    client,
    topic,
    userId,
    channel => channel.on('postgres_changes', changes, onChange),
    { onJoined: (_, isReturn) => isReturn && onChange() },
  );
}
