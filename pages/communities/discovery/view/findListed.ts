import { toPlainLetters } from '#core/identifiers/toPlainLetters.ts';
import type { DiscoveryCommunity } from '../../listing/discoveryCommunity.ts';
import type { DiscoveryWish } from '../useListedCommunities.ts';

/** What is found at once among communities that are here already. */
export function findListed(
  communities: readonly DiscoveryCommunity[],
  { query, category }: DiscoveryWish,
): readonly DiscoveryCommunity[] {
  const words = toPlainLetters(query.trim());
  return communities.filter(
    community =>
      (!category || community.category === category) &&
      toPlainLetters(`${community.name} ${community.description}`).includes(words),
  );
}
