import type { SupabaseClient } from '@supabase/supabase-js';

/**
 * Leaves every channel of an account that is gone. The client's own way also closes the connection at the end, which
 * would cut off what the next account has opened meanwhile.
 */
export async function removeChannels(client: SupabaseClient): Promise<void> {
  await Promise.all(client.getChannels().map(channel => client.removeChannel(channel)));
}
