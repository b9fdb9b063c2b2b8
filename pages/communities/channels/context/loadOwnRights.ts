import type { SupabaseClient } from '@supabase/supabase-js';
import type { CommunityRoleRecord } from '../../records/roleRecord.ts';
import type { WorkspaceChannel } from '../../records/workspaceCommunity.ts';

export type OwnRights = NonNullable<WorkspaceChannel['ownRights']>;

/**
 * What these roles may do in single channels, against what they may do in the community; of several roles one that
 * allows is enough. Nothing when it can't be read: the backend still refuses what it has to.
 */
export async function loadOwnRights(
  client: SupabaseClient,
  communityId: string,
  roles: readonly CommunityRoleRecord[],
): Promise<Map<string, OwnRights>> {
  const { data } = await client
    .from('community_permission_overrides')
    .select('scope_id, permission_key, effect')
    .eq('community_id', communityId)
    .in(
      'role_id',
      roles.map(role => role.id),
    );
  const rights = new Map<string, Record<string, boolean>>();
  for (const { scope_id, permission_key, effect } of data ?? []) {
    const known = rights.get(scope_id) ?? {};
    rights.set(scope_id, { ...known, [permission_key]: known[permission_key] || effect === 'allow' });
  }
  return rights;
}
