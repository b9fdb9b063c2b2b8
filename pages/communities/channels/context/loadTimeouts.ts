import type { SupabaseClient } from '@supabase/supabase-js';
import { readByIds } from '#core/backend/bulkReads.ts';
import { serverClock } from '#core/backend/serverClock.ts';
import type { OwnTimeout } from '../../records/workspaceCommunity.ts';

/** What a time-out leaves to somebody, in all channels. */
export const onlyReading = { sendMessages: false, joinVoice: false } as const;

/**
 * How moderators have timed the person out, by community. Nothing when it can't be read: the backend still refuses what it
 * has to.
 */
export async function loadTimeouts(
  client: SupabaseClient,
  communityIds: readonly string[],
  userId: string,
): Promise<ReadonlyMap<string, OwnTimeout>> {
  const { data } = await readByIds<{ community_id: string; expires_at: string; reason: string }>(communityIds, ids =>
    client
      .from('community_member_restrictions')
      .select('community_id, expires_at, reason')
      .in('community_id', ids)
      .match({ user_id: userId, record_type: 'timeout' })
      .gt('expires_at', new Date(serverClock.now()).toISOString()),
  );
  return new Map(data.map(row => [row.community_id, { until: row.expires_at, reason: row.reason }]));
}
