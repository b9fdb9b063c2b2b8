import { useDeferredValue } from 'react';
import { communityStore } from '#communities/joined/communityStore.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { NotificationsScreen } from '#notifications/panel/NotificationsScreen.tsx';
import { Awaited } from '#shell/kernel/Lazy.tsx';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { feedScreen } from '#shell/navigation/feedScreen.ts';
import type { PlaceOf } from '#shell/navigation/places.ts';
import { SearchScreen } from '#shell/surfaces/SearchScreen.tsx';
import { Page } from '#ui/layout/Sheet.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { HomeNews } from './HomeNews.tsx';

export function HomeScreen(place: PlaceOf<'mentionFeed'>) {
  const { use, features } = useShell();
  const feed = use(feedScreen);
  const hub = features.screenOf('communityHub');
  const listStatus = useStoreValue(use(communityStore).listStatus);
  const isMember = useStoreValue(use(communityStore)).some(community => community.currentUserMembershipUserId);
  // Deferred: the page stays as it is until the code of the communities has arrived.
  const home = useDeferredValue(hub && !isMember ? homes[listStatus] : 'news');
  if (place.surface === 'search') return <SearchScreen key={place.query} query={place.query} />;
  if (place.surface) return <NotificationsScreen />;
  if (feed) return <Awaited load={feed} props={place} />;
  if (home === 'unknown') {
    return (
      <Page aria-busy>
        <div className="shell-route">
          <Skeleton rows={6} />
        </div>
      </Page>
    );
  }
  // Nothing has happened yet where newcomers would hear of it.
  if (hub && home === 'communities') return <Awaited load={hub} props={{ view: 'communityHub' }} />;
  return <HomeNews />;
}

/** What home is for people without a community, as far as they are known to have none. */
const homes = { idle: 'unknown', loading: 'unknown', ready: 'communities', failed: 'news' } as const;
