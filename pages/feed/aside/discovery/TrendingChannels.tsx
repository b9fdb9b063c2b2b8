import { useMemo } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { openDeepLink } from '#shell/navigation/followLink.ts';
import type { HomeFeed } from '../../home/homeParts.ts';
import { SideSection } from '../SideSection.tsx';
import { topTrendingChannels } from './trendingChannelRanking.ts';
import './TrendingChannels.css';

const most = 3;

/** The channels that have the most to say at the moment. */
export function TrendingChannels({ feed: { isRead, items, communities } }: { feed: HomeFeed }) {
  const { t } = useTranslation('feed');
  const shell = useShell();
  const found = useMemo(() => topTrendingChannels(items, communities, most), [items, communities]);
  return (
    <SideSection title={t('prototype.trends')} className="feed-discovery">
      {found.length ? (
        <ol className="feed-trends">
          {found.map(({ channel, community, engagement }) => (
            <li key={channel.id}>
              <button
                type="button"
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
        isRead && <p>{t('discover.topicsEmpty')}</p>
      )}
    </SideSection>
  );
}
