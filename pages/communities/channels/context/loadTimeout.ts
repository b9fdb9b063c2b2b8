import type { SupabaseClient } from '@supabase/supabase-js';

/** What a time-out leaves to somebody, in all channels. */
export const onlyReading = { sendMessages: false } as const;

/** Whether moderators have timed the person out. False when it can't be read: the backend still refuses what it has to. */
export async function loadTimeout(client: SupabaseClient, communityId: string, userId: string): Promise<boolean> {
  const { data } = await client
    .from('community_member_restrictions')
    .select('expires_at')
    .match({ community_id: communityId, user_id: userId, record_type: 'timeout' })
    .gt('expires_at', new Date().toISOString());
  return Boolean(data?.length);
}
