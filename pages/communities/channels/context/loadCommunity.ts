import type { SupabaseClient } from '@supabase/supabase-js';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { describeCommunity } from '../../joined/createWorkspaceCommunity.ts';
import { COMMUNITY_SELECT_COLUMNS, mapCommunityRow } from '../../records/communityRecord.ts';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import { createCommunityRoleManagementService } from '../../roles/communityRoleManagementService.ts';
import { buildWorkspaceCategories, unplacedChannelsLabel } from '../../rules/channelCategories.ts';
import { getMemberRoles } from '../../rules/memberRoles.ts';
import { createChannelCategoryService } from '../channelCategoryService.ts';
import { createChannelService } from '../channelService.ts';
import { loadOwnRights, type OwnRights } from './loadOwnRights.ts';
import { loadTimeout, onlyReading } from './loadTimeout.ts';

/** Loads of a community what it takes to say what one person may do there, and nothing of its other members. */
export function createCommunityLoader(backend: ServiceBackend) {
  const { listChannels } = createChannelService(backend);
  const { listCategories } = createChannelCategoryService(backend);
  const { listCommunityRoles } = createCommunityRoleManagementService(backend);

  async function loadMembership(client: SupabaseClient, communityId: string, userId: string) {
    const { data: row } = await client
      .from('community_members')
      .select('id, role_id')
      .eq('community_id', communityId)
      .eq('user_id', userId)
      .maybeSingle()
      .throwOnError();
    const [roles, held] = await Promise.all([
      listCommunityRoles(communityId).then(unwrap),
      row && client.from('community_member_roles').select('role_id').eq('member_id', row.id).throwOnError(),
    ]);
    // Visitors see as well who is who.
    if (!row || !held) return { members: [], roles, rights: new Map<string, OwnRights>() };
    const roleIds = new Set<string>(held.data.map(({ role_id }) => role_id));
    if (row.role_id) roleIds.add(row.role_id);
    const member = {
      id: row.id,
      userId,
      roleId: row.role_id ?? '',
      roleIds: [...roleIds],
      displayName: '',
      username: '',
      avatarSeed: userId,
      status: 'offline',
      statusText: '',
    } as const;
    const [rights, ownTimeout] = await Promise.all([
      loadOwnRights(client, communityId, getMemberRoles(member, { roles })),
      loadTimeout(client, communityId, userId),
    ]);
    return { members: [member], roles, rights, ownTimeout, currentUserMembershipUserId: userId };
  }

  /** Undefined for a community that is gone or closed to the person. Raises when anything can't be read. */
  return async (
    client: SupabaseClient,
    communityId: string,
    userId: string,
  ): Promise<WorkspaceCommunity | undefined> => {
    const [row, channels, categories, { rights, ownTimeout, ...membership }] = await Promise.all([
      client.from('communities').select(COMMUNITY_SELECT_COLUMNS).eq('id', communityId).maybeSingle().throwOnError(),
      listChannels(communityId).then(unwrap),
      listCategories(communityId).then(unwrap),
      loadMembership(client, communityId, userId),
    ]);
    if (!row.data) return undefined;
    const unplacedLabel = unplacedChannelsLabel();
    const built = buildWorkspaceCategories({ communityId, categories, channels, unplacedLabel });
    return {
      ...describeCommunity(mapCommunityRow(row.data)),
      ...membership,
      ownTimeout,
      categories: built.map(category => ({
        ...category,
        channels: category.channels.map(channel => {
          const ownRights = ownTimeout ? { ...rights.get(channel.id), ...onlyReading } : rights.get(channel.id);
          return ownRights ? { ...channel, ownRights } : channel;
        }),
      })),
      memberRosterCoverage: 'partial',
    };
  };
}

function unwrap<Data>(result: ServiceResult<Data>): Data {
  if (!result.ok) throw new Error(String(result.error.message));
  return result.data;
}
