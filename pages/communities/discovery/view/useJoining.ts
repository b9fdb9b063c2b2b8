import { useState } from 'react';
import type { DiscoveryCommunity } from '../../listing/discoveryCommunity.ts';
import type { Standing } from './DiscoveryFeatureCard.tsx';

interface Ways {
  isMember(communityId: string): boolean;
  /** Whether the person waits there to be let in. */
  hasAsked(communityId: string): boolean;
  /** Whether the person may not come back there. */
  isBanned(communityId: string): boolean;
  onJoin(community: DiscoveryCommunity): Promise<void>;
}

/** How far the person has come with each community. */
export function useJoining({ isMember, hasAsked, isBanned, onJoin }: Ways) {
  const [joining, setJoining] = useState<readonly string[]>([]);
  return {
    standingOf({ id, joinPolicy, isMember: wasMember }: DiscoveryCommunity): Standing {
      if (wasMember || isMember(id)) return 'member';
      if (isBanned(id)) return 'banned';
      if (joining.includes(id)) return 'joining';
      // Where nobody decides any more, people needn't wait.
      return joinPolicy === 'request' && hasAsked(id) ? 'requested' : 'outside';
    },
    async join(community: DiscoveryCommunity): Promise<void> {
      setJoining(all => [...all, community.id]);
      await onJoin(community);
      setJoining(all => all.filter(id => id !== community.id));
    },
  };
}
