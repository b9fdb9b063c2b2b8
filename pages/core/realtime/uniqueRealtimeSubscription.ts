import type { RealtimeChannel, SupabaseClient } from '@supabase/supabase-js';
import { type ChannelPlan, keepChannel } from './keepChannel.ts';

/**
 * Keeps a channel open that nobody else in the page has, also while an earlier one of the same kind and id is still
 * closing. `listen` adds its listeners. Answers the function that ends it.
 */
export const uniqueRealtimeSubscription = (
  client: SupabaseClient,
  kind: string,
  id: string,
  listen: (channel: RealtimeChannel) => void,
  news: Pick<ChannelPlan, 'onJoined' | 'catchUp' | 'onStatus'> = {},
): (() => void) => keepChannel(client, { name: () => `${kind}:${id}:${crypto.randomUUID()}`, listen, ...news });
