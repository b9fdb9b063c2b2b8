import { useMemo } from 'react';
import { communityStore } from '#communities/joined/communityStore.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { openDeepLink } from '#shell/navigation/followLink.ts';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import type { HomeFeed } from '../../home/homeParts.ts';
import { SideSection } from '../SideSection.tsx';
import { topTrendingChannels } from './trendingChannelRanking.ts';
import './TrendingChannels.css';

const most = 3;

/** The channels that have the most to say at the moment. */
export function TrendingChannels({ feed: { isRead, hasFailed, items, communities } }: { feed: HomeFeed }) {
  const { t } = useTranslation('feed');
  const shell = useShell();
  const found = useMemo(() => topTrendingChannels(items, communities, most), [items, communities]);
  const areChannelsAwaited = useStoreValue(shell.use(communityStore), all =>
    all.some(one => one.currentUserMembershipUserId && (one.structureStatus ?? 'loading') === 'loading'),
  );
  // Whether a channel is open to everybody is learnt after its posts.
  const isKnown = isRead && (!items.length || communities.length > 0);
  // What can't be read is asked for again by itself. Of the posts the feed says so.
  if (hasFailed || (isRead && !isKnown && !areChannelsAwaited)) return null;
  return (
    <SideSection title={t('prototype.trends')} className="feed-discovery">
      {!isKnown ? (
        <Skeleton rows={most} />
      ) : found.length ? (
        <ol className="feed-trends">
          {found.map(({ channel, community, engagement }, at) => (
            <li key={channel.id}>
              <button
                type="button"
                data-trending-channel={channel.id}
                data-trending-route={`zuvan://community/${community.id}/channel/${channel.id}`}
                aria-label={t('discover.topicAria', { name: `${at + 1}. ${channel.name}` })}
                aria-description={`${community.name} · ${t('discover.engagement', { count: engagement })}`}
                onClick={() =>
                  void openDeepLink(shell, { type: 'community', communityId: community.id, channelId: channel.id })
                }
              >
                <strong>{channel.name}</strong>
                <small>
                  <span>{community.name}</span> · {t('discover.engagement', { count: engagement })}
                </small>
              </button>
            </li>
          ))}
        </ol>
      ) : (
        <p>{t('discover.topicsEmpty')}</p>
      )}
      {isKnown && (
        <button type="button" className="feed-side-link" onClick={() => void shell.navigation.open('discovery')}>
          {t('homeRails.exploreTrends')}
        </button>
      )}
    </SideSection>
  );
}
