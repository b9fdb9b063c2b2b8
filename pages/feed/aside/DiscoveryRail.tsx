import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { HomeFeed } from '../home/homeParts.ts';
import { FeedOverview } from './discovery/FeedOverview.tsx';
import { SuggestedCommunities } from './discovery/SuggestedCommunities.tsx';
import { SuggestedPeople } from './discovery/SuggestedPeople.tsx';
import { TrendingChannels } from './discovery/TrendingChannels.tsx';

/** What the person may find more of: talk, people and places. */
export function DiscoveryRail({ feed }: { feed: HomeFeed }) {
  const { t } = useTranslation('feed');
  return (
    <section className="feed-rail" aria-label={t('discover.aria')}>
      <TrendingChannels feed={feed} />
      <SuggestedPeople />
      <SuggestedCommunities />
      <FeedOverview feed={feed} />
    </section>
  );
}
