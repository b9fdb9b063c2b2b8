import { communityDiscoveryCopy } from '#communities/copy/communityDiscoveryCopy.ts';
import { communityStore } from '#communities/joined/communityStore.ts';
import { openCommunity } from '#communities/opening/openCommunity.ts';
import { communityIconImageUrl } from '#communities/rules/communityMark.ts';
import { communityUnread } from '#communities/unread/communityUnread.ts';
import { isCommunityKindEnabled } from '#core/config/releaseGates.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Count } from '#ui/controls/Count.tsx';
import { HorizontalMediaRail } from '#ui/layout/HorizontalMediaRail.tsx';
import { PlaceCover } from '#ui/people/PlaceCover.tsx';
import { PlaceMark } from '#ui/people/PlaceMark.tsx';
import './CommunityLane.css';

/** The person's communities, those with something unread first. */
export function CommunityLane() {
  const { t } = useTranslation('navigation');
  const { t: tCommunity, locale } = useTranslation('community');
  const copy = communityDiscoveryCopy(locale);
  const shell = useShell();
  const communities = useStoreValue(shell.use(communityStore)).filter(
    one => one.currentUserMembershipUserId && isCommunityKindEnabled(one.kind),
  );
  const { communityUnreadById: unread } = useStoreValue(shell.use(communityUnread));
  const ranked = communities.toSorted((one, other) => (unread[other.id] ?? 0) - (unread[one.id] ?? 0));
  if (!ranked.length) return null;
  return (
    <HorizontalMediaRail
      laneClassName="feed-places"
      label={t('communities.joined')}
      leftLabel={copy.previous}
      rightLabel={copy.next}
      heading={<h2>{t('sidebar.frequentCommunities')}</h2>}
    >
      {ranked.map(community => (
        <button
          key={community.id}
          type="button"
          className="feed-place"
          onClick={() => void openCommunity(shell, community.id)}
        >
          <PlaceCover seed={community.id} picture={community.bannerUrl} />
          <span>
            <PlaceMark community={{ ...community, avatarUrl: communityIconImageUrl(community) }} size={32} />
            <strong>{community.name}</strong>
            <Count value={unread[community.id] ?? 0} label={tCommunity('channel.unread')} />
          </span>
        </button>
      ))}
    </HorizontalMediaRail>
  );
}
