import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { type CommunityBackend, communityBackend, noBackend } from '../backend/communityBackend.ts';
import { type CommunityRoleRecord, mapRoleRow, ROLE_SELECT_COLUMNS } from '../records/roleRecord.ts';

const lifetime = 15_000;

export function createCommunityRoleManagementService({ getClient, requests }: CommunityBackend) {
  async function readRoles(communityId: string): Promise<ServiceResult<readonly CommunityRoleRecord[]>> {
    const client = getClient();
    if (!client) return noBackend();
    const { data, error } = await client
      .from('roles')
      .select(ROLE_SELECT_COLUMNS)
      .eq('community_id', communityId)
      .order('display_order');
    if (error) return failure('ROLE_LIST_FAILED', error.message || 'Could not load community roles.');
    return { ok: true, data: data.map(mapRoleRow) };
  }

  return {
    /** By display order. Whoever asks within 15 seconds shares the answer. */
    async listCommunityRoles(communityId: string): Promise<ServiceResult<readonly CommunityRoleRecord[]>> {
      if (!communityId.trim()) return failure('VALIDATION_ERROR', 'Community ID is required.');
      return requests.share(`community-roles:${communityId}`, lifetime, () => readRoles(communityId), {
        cacheIf: answer => answer.ok,
      });
    },
  };
}

export const communityRoleManagementService = createCommunityRoleManagementService(communityBackend);
