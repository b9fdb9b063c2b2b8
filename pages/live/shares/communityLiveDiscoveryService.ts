import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { type LiveShareRow, type LiveShareSession, mapLiveShareRow } from './liveShare.ts';

const most = 50;
const listFailed = failure('LIVE_LIST_FAILED', 'Could not load public community live streams.');

export interface PublicCommunityLiveItem extends LiveShareSession {
  readonly coverImageUrl: string | null;
}

/** Streams of communities that anybody may look into. */
const createCommunityLiveDiscoveryService = ({ getClient }: Pick<ServiceBackend, 'getClient'>) => ({
  listPublicCommunityLive: (limit = 12): Promise<ServiceResult<readonly PublicCommunityLiveItem[]>> =>
    ask(
      getClient,
      client => client.rpc('list_public_community_live_v1', { p_limit: Math.min(most, Math.max(1, limit)) }),
      listFailed,
      (rows: (LiveShareRow & { readonly cover_image_url?: string | null })[]) =>
        rows.map(row => ({ ...mapLiveShareRow(row), coverImageUrl: row.cover_image_url ?? null })),
    ),
});

export const communityLiveDiscoveryService = createCommunityLiveDiscoveryService(serviceBackend);
