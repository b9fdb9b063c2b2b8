import type { HomeFeed } from '../home/homeParts.ts';
import { FeedOverview } from './discovery/FeedOverview.tsx';
import { SuggestedCommunities } from './discovery/SuggestedCommunities.tsx';
import { SuggestedPeople } from './discovery/SuggestedPeople.tsx';
import { TrendingChannels } from './discovery/TrendingChannels.tsx';

/** What the person may find more of: talk, people and places. */
export const DiscoveryRail = ({ feed }: { feed: HomeFeed }) => (
  <>
    <TrendingChannels feed={feed} />
    <SuggestedPeople />
    <SuggestedCommunities />
    <FeedOverview feed={feed} />
  </>
);
