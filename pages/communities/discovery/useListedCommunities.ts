import { createSharedReads } from '#core/backend/createSharedReads.ts';
import { requestDiscipline } from '#core/backend/requestDiscipline.ts';
import { onceTyped } from '#core/loading/onceTyped.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { communityDiscoveryService } from '../listing/communityDiscoveryService.ts';
import type { DiscoveryCategory } from '../listing/discoveryCommunity.ts';

export interface DiscoveryWish {
  readonly query: string;
  readonly category: DiscoveryCategory | undefined;
}

const pauseInTyping = 250;
/** Home, the hub and Discover offer the same, often to somebody who only passes through. */
const offered = createSharedReads(requestDiscipline, 'listed-communities');

/** Public communities, for this person and these words alone: an answer that was meant for others shows nothing. */
export function useListedCommunities(userId: string, wish?: DiscoveryWish) {
  const { query = '', category = null } = wish ?? {};
  const list = communityDiscoveryService.listPublicCommunities;
  const load = wish
    ? onceTyped(() => list(userId, { query, category }), pauseInTyping)
    : () => offered.read(userId, () => list(userId));
  return useLoaded(JSON.stringify([userId, wish?.query, wish?.category]), load);
}
