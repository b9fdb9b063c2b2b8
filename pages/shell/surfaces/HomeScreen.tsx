import { useStoreValue } from '#core/state/useStoreValue.ts';
import { Awaited } from '../kernel/Lazy.tsx';
import { useShell } from '../kernel/ShellProvider.tsx';
import type { PlaceOf } from '../navigation/places.ts';
import { feedScreen } from './feedScreen.ts';
import { NotificationsScreen } from './screens/NotificationsScreen.tsx';
import { SearchScreen } from './screens/SearchScreen.tsx';

export function HomeScreen(place: PlaceOf<'mentionFeed'>) {
  const { use, features, workspace } = useShell();
  const feed = use(feedScreen);
  const hub = features.screenOf('communityHub');
  const isListed = useStoreValue(workspace.listStatus) === 'ready';
  const isMember = useStoreValue(workspace.communities).some(community => community.currentUserMembershipUserId);
  if (place.surface === 'search') return <SearchScreen />;
  if (place.surface) return <NotificationsScreen />;
  if (feed) return <Awaited load={feed} props={place} />;
  // Nothing has happened yet where newcomers would hear of it.
  return hub && isListed && !isMember ? (
    <Awaited load={hub} props={{ view: 'communityHub' }} />
  ) : (
    <NotificationsScreen />
  );
}
