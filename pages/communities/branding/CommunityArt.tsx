import type { ComponentProps } from 'react';
import { PlaceCover } from '#ui/people/PlaceCover.tsx';
import { PlaceMark } from '#ui/people/PlaceMark.tsx';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { communityIconImageUrl } from '../rules/communityMark.ts';

export type Pictured = Pick<WorkspaceCommunity, 'id' | 'name' | 'icon' | 'bannerUrl'>;
type CoverLook = Pick<ComponentProps<typeof PlaceCover>, 'height' | 'fade'>;

export const CommunityCover = ({ community, ...look }: { community: Pictured } & CoverLook) => (
  <PlaceCover seed={community.id} picture={community.bannerUrl} {...look} />
);

export const CommunityMark = ({ community, size }: { community: Pictured; size: number }) => (
  <PlaceMark community={{ ...community, avatarUrl: communityIconImageUrl(community) }} size={size} />
);
