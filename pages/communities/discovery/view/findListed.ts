import type { DiscoveryCommunity } from '../../listing/discoveryCommunity.ts';
import type { DiscoveryWish } from '../useListedCommunities.ts';
import { fitsWords } from './fitsWords.ts';

/** What is found at once among communities that are here already. */
export const findListed = (
  communities: readonly DiscoveryCommunity[],
  { query, category }: DiscoveryWish,
): readonly DiscoveryCommunity[] =>
  communities.filter(
    community =>
      (!category || community.category === category) && fitsWords(`${community.name} ${community.description}`, query),
  );
