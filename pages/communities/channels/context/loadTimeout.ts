import type { SupabaseClient } from '@supabase/supabase-js';
import type { OwnTimeout } from '../../records/workspaceCommunity.ts';

/** What a time-out leaves to somebody, in all channels. */
export const onlyReading = { sendMessages: false } as const;

/** How moderators have timed the person out. Nothing when it can't be read: the backend still refuses what it has to. */
export async function loadTimeout(
  client: SupabaseClient,
  communityId: string,
  userId: string,
): Promise<OwnTimeout | undefined> {
  const { data } = await client
    .from('community_member_restrictions')
    .select('expires_at, reason')
    .match({ community_id: communityId, user_id: userId, record_type: 'timeout' })
    .gt('expires_at', new Date().toISOString());
  const [timeout] = data ?? [];
  return timeout && { until: timeout.expires_at, reason: timeout.reason };
}
