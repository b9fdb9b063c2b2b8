import type { SupabaseClient } from '@supabase/supabase-js';
import { uniqueRealtimeSubscription } from '#core/realtime/uniqueRealtimeSubscription.ts';

interface CommunityRows {
  readonly communityId: string;
  readonly table: string;
  /** Begins the name of the channel. */
  readonly topic: string;
}

/** Tells when rows of a community change, and when they may have while the connection was away. Answers how to stop. */
export function followCommunityRows(
  client: SupabaseClient | null | undefined,
  { communityId, table, topic }: CommunityRows,
  onChange: () => void,
): () => void {
  if (!client) return () => {};
  const changes = { event: '*', schema: 'public', table, filter: `community_id=eq.${communityId}` } as const;
  return uniqueRealtimeSubscription(
    client,
    topic,
    communityId,
    channel => channel.on('postgres_changes', changes, onChange),
    { onJoined: (_, isReturn) => isReturn && onChange() },
  );
}
