import { useState } from 'react';
import type { DiscoveryCommunity } from '../../listing/discoveryCommunity.ts';
import type { Standing } from './DiscoveryCard.tsx';

interface Ways {
  isMember(communityId: string): boolean;
  /** Answers whether the community now has to let the person in. */
  onJoin(community: DiscoveryCommunity): Promise<boolean>;
}

/** Keeps how far the person has come with each community, for as long as they look around. */
export function useJoining({ isMember, onJoin }: Ways) {
  const [stages, setStages] = useState<Readonly<Record<string, Standing>>>({});
  const setStage = (id: string, stage: Standing) => setStages(known => ({ ...known, [id]: stage }));
  return {
    standingOf: ({ id, isMember: wasMember }: DiscoveryCommunity): Standing =>
      wasMember || isMember(id) ? 'member' : (stages[id] ?? 'outside'),
    async join(community: DiscoveryCommunity): Promise<void> {
      setStage(community.id, 'joining');
      const isRequested = await onJoin(community);
      setStage(community.id, isRequested ? 'requested' : 'outside');
    },
  };
}
