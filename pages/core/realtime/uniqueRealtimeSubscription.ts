import type { RealtimeChannel, SupabaseClient } from '@supabase/supabase-js';

/**
 * Opens a channel that nobody else in the page has, also while an earlier one of the same kind and id is still closing.
 * `configure` adds its listeners and subscribes. Answers the function that ends it.
 */
export function uniqueRealtimeSubscription(
  client: SupabaseClient,
  kind: string,
  id: string,
  configure: (channel: RealtimeChannel) => void,
): () => void {
  const channel = client.channel(`${kind}:${id}:${crypto.randomUUID()}`);
  configure(channel);
  return () => void client.removeChannel(channel);
}
