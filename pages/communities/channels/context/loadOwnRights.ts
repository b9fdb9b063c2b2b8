import type { SupabaseClient } from '@supabase/supabase-js';
import { readAllRows, readByIds } from '#core/backend/bulkReads.ts';
import type { WorkspaceChannel } from '../../records/workspaceCommunity.ts';

type OwnRights = NonNullable<WorkspaceChannel['ownRights']>;

interface OverrideRow {
  id: string;
  community_id: string;
  scope_id: string;
  permission_key: string;
  effect: string;
}

/**
 * What these roles may do in single channels, against what they may do in the community; of several roles one that
 * allows is enough. Nothing when it can't be read: the backend still refuses what it has to.
 */
export async function loadOwnRights(
  client: SupabaseClient,
  roleIds: readonly string[],
  learnOwner: (row: OverrideRow) => void,
): Promise<Map<string, OwnRights>> {
  const { data } = await readByIds<OverrideRow>(roleIds, ids =>
    readAllRows((from, to) =>
      client
        .from('community_permission_overrides')
        .select('id, community_id, scope_id, permission_key, effect')
        .in('role_id', ids)
        .order('id')
        .range(from, to),
    ),
  );
  const rights = new Map<string, Record<string, boolean>>();
  for (const row of data) {
    learnOwner(row);
    const known = rights.get(row.scope_id) ?? {};
    const isAllowed = known[row.permission_key] || row.effect === 'allow';
    rights.set(row.scope_id, { ...known, [row.permission_key]: isAllowed });
  }
  return rights;
}
