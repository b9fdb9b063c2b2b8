import { ask } from '#core/backend/ask.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { mockCommunities } from '#core/demo/mockCommunities.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { CATEGORY_SELECT_COLUMNS, type ChannelCategoryRecord, mapCategoryRow } from '../records/channelRecord.ts';

export function createChannelCategoryService({ getClient, isDemo }: ServiceBackend) {
  return {
    async listCategories(communityId: string): Promise<ServiceResult<readonly ChannelCategoryRecord[]>> {
      if (!communityId.trim()) return failure('VALIDATION_ERROR', 'Community ID is required.');
      if (isDemo) return { ok: true, data: listDemoCategories(communityId) };
      return ask(
        getClient,
        client =>
          client
            .from('channel_categories')
            .select(CATEGORY_SELECT_COLUMNS)
            .eq('community_id', communityId)
            .order('position')
            .order('created_at'),
        failure('CATEGORY_LIST_FAILED', 'Could not load channel categories.'),
        rows => rows.map(mapCategoryRow),
      );
    },
  };
}

const listDemoCategories = (communityId: string): ChannelCategoryRecord[] =>
  (mockCommunities.find(community => community.id === communityId)?.categories ?? []).map(({ id, name, position }) => ({
    id,
    communityId,
    name,
    position,
    createdAt: null,
    updatedAt: null,
  }));
