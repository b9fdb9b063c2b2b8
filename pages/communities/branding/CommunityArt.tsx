import { PageImage } from '#ui/media/PageMedia.tsx';
import { PlaceMark } from '#ui/people/PlaceMark.tsx';
import { tintOf } from '#ui/people/tint.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { communityIconImageUrl } from '../rules/communityMark.ts';
import './CommunityArt.css';

type Pictured = Pick<WorkspaceCommunity, 'id' | 'name' | 'icon' | 'bannerUrl'>;

/** The banner, or a colour of the community's own. */
export const CommunityCover = ({ community }: { community: Pictured }) => (
  <span className="communities-cover" data-tint={tintOf(community.id)}>
    {community.bannerUrl && (
      <PageImage
        key={community.bannerUrl}
        src={community.bannerUrl}
        alt=""
        loading="lazy"
        draggable={false}
        onError={event => {
          event.currentTarget.hidden = true;
        }}
      />
    )}
  </span>
);

export const CommunityMark = ({ community, size }: { community: Pictured; size: number }) => (
  <PlaceMark community={{ ...community, avatarUrl: communityIconImageUrl(community) }} size={size} />
);
