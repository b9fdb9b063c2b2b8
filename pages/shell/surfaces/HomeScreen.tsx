import { Awaited } from '../kernel/Lazy.tsx';
import { useShell } from '../kernel/ShellProvider.tsx';
import type { PlaceOf } from '../navigation/places.ts';
import { feedScreen } from './feedScreen.ts';
import { NotificationsScreen } from './screens/NotificationsScreen.tsx';
import { SearchScreen } from './screens/SearchScreen.tsx';

export function HomeScreen(place: PlaceOf<'mentionFeed'>) {
  const feed = useShell().use(feedScreen);
  if (place.surface === 'search') return <SearchScreen />;
  return feed && !place.surface ? <Awaited load={feed} props={place} /> : <NotificationsScreen />;
}
