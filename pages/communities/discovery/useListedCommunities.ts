import { useLoaded } from '#core/loading/useLoaded.ts';
import { failure } from '#core/values/serviceResult.ts';
import { communityDiscoveryService } from '../listing/communityDiscoveryService.ts';
import type { DiscoveryCategory } from '../listing/discoveryCommunity.ts';

export interface DiscoveryWish {
  readonly query: string;
  readonly category: DiscoveryCategory | undefined;
}

const pauseInTyping = 250;

/** Public communities, for this person and these words alone: an answer that was meant for others shows nothing. */
export const useListedCommunities = (userId: string, wish?: DiscoveryWish) =>
  useLoaded(JSON.stringify([userId, wish?.query, wish?.category]), async signal => {
    if (!wish) return communityDiscoveryService.listPublicCommunities(userId);
    await new Promise(resolve => setTimeout(resolve, pauseInTyping));
    if (signal.aborted) return failure('TIMEOUT');
    const { query, category = null } = wish;
    return communityDiscoveryService.listPublicCommunities(userId, { query, category });
  });
