import type { SupabaseClient } from '@supabase/supabase-js';
import { readByIds } from '#core/backend/bulkReads.ts';
import type { DiscoveryRow } from '../discoveryCommunity.ts';

/** Not every listing says where people have to ask. The communities themselves do. */
export async function withJoinPolicies(
  client: SupabaseClient,
  rows: readonly DiscoveryRow[],
): Promise<readonly DiscoveryRow[]> {
  const unsaid = rows.filter(row => row.discovery_join_policy === undefined && row.join_policy === undefined);
  const { data } = await readByIds(
    unsaid.map(({ id }) => id),
    ids =>
      client
        .from('communities')
        .select<string, Pick<DiscoveryRow, 'id' | 'discovery_join_policy'>>('id, discovery_join_policy')
        .in('id', ids),
  );
  const found = new Map(data.map(row => [row.id, row]));
  return rows.map(row => ({ ...row, ...found.get(row.id) }));
}
