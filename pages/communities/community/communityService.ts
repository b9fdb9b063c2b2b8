import type { SupabaseClient } from '@supabase/supabase-js';
import { noBackend, type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { mockCommunities } from '#core/demo/mockCommunities.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { reportedFailure } from '../backend/reportedFailure.ts';
import { type CommunityKind, isCommunityKind } from '../records/communityKind.ts';
import type { CommunityRecord } from '../records/communityRecord.ts';
import type { CreateCommunityInput, UpdateCommunitySettingsInput } from './communityDetails.ts';
import {
  type CommunityPage,
  type CommunityPageOptions,
  listAllCurrentUserCommunities,
  listCurrentUserCommunitiesPage,
} from './communityListQuery.ts';
import { createCommunity } from './create/createCommunity.ts';
import { toDemoRecord } from './demo/demoRecord.ts';
import { updateCommunitySettings } from './settings/updateCommunitySettings.ts';

export function createCommunityService(backend: ServiceBackend) {
  const { getClient, isDemo } = backend;
  return {
    async getCommunityKind(communityId: string): Promise<ServiceResult<CommunityKind>> {
      const kind = isDemo
        ? mockCommunities.find(community => community.id === communityId)?.kind
        : await readKind(getClient(), communityId);
      if (isCommunityKind(kind)) return { ok: true, data: kind };
      return failure('COMMUNITY_KIND_LOOKUP_FAILED', 'Community type is unavailable or not visible to you.');
    },

    /** All communities of the signed-in person. */
    async listCommunities(): Promise<ServiceResult<readonly CommunityRecord[]>> {
      if (isDemo) return { ok: true, data: mockCommunities.map(toDemoRecord) };
      const client = getClient();
      if (!client) return noBackend();
      const { data, error } = await listAllCurrentUserCommunities(client);
      if (data) return { ok: true, data };
      return reportedFailure('COMMUNITY_LIST_FAILED', 'Could not load communities.', error);
    },

    async listCommunitiesPage(options?: CommunityPageOptions): Promise<ServiceResult<CommunityPage>> {
      if (isDemo) return { ok: true, data: { items: mockCommunities.map(toDemoRecord), nextCursor: null } };
      const client = getClient();
      if (!client) return noBackend();
      const { data, error } = await listCurrentUserCommunitiesPage(client, options);
      if (data) return { ok: true, data };
      return reportedFailure('COMMUNITY_LIST_FAILED', 'Could not load this community page.', error);
    },

    createCommunity: (input: CreateCommunityInput) => createCommunity(backend, input),
    updateCommunitySettings: (input: UpdateCommunitySettingsInput) => updateCommunitySettings(backend, input),
  };
}

export const communityService = createCommunityService(serviceBackend);

async function readKind(client: SupabaseClient | null, communityId: string): Promise<unknown> {
  const reply = await client?.from('communities').select('kind').eq('id', communityId).maybeSingle();
  return reply?.data?.kind;
}
