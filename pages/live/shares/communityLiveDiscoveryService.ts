import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { type LiveShareRow, type LiveShareSession, mapLiveShareRow } from './liveShare.ts';

const most = 50;
const listFailed = failure('LIVE_LIST_FAILED', 'Could not load public community live streams.');

export interface PublicCommunityLiveItem extends LiveShareSession {
  readonly coverImageUrl: string | null;
}

/** Null for what nobody could open. */
function mapPublicCommunityLiveRow(row: unknown): PublicCommunityLiveItem | null {
  if (!isRecord(row) || typeof row.id !== 'string' || typeof row.broadcaster_user_id !== 'string') return null;
  const { title, cover_image_url: cover } = row;
  return {
    ...mapLiveShareRow({ ...(row as unknown as LiveShareRow), title: typeof title === 'string' ? title : '' }),
    coverImageUrl: typeof cover === 'string' ? cover : null,
  };
}

/** Streams of communities that anybody may look into. */
const createCommunityLiveDiscoveryService = ({ getClient }: Pick<ServiceBackend, 'getClient'>) => ({
  listPublicCommunityLive(limit = 12): Promise<ServiceResult<readonly PublicCommunityLiveItem[]>> {
    const p_limit = Math.min(most, Math.max(1, limit));
    return ask(
      getClient,
      client => client.rpc('list_public_community_live_v1', { p_limit }),
      listFailed,
      (rows: readonly unknown[]) => rows.flatMap(row => mapPublicCommunityLiveRow(row) ?? []).slice(0, p_limit),
    );
  },
});

export const communityLiveDiscoveryService = createCommunityLiveDiscoveryService(serviceBackend);
