import type { Load } from '../kernel/feature.ts';
import { Awaited } from '../kernel/Lazy.tsx';
import { useShell } from '../kernel/ShellProvider.tsx';
import { service } from '../kernel/service.ts';
import type { PlaceOf } from '../navigation/places.ts';
import { NotificationsScreen } from './screens/NotificationsScreen.tsx';
import { SearchScreen } from './screens/SearchScreen.tsx';

/** Provided by the home feed. Without it home is where people read what has happened. */
export const feedScreen = service<Load<PlaceOf<'mentionFeed'>> | null>('feedScreen', null);

export function HomeScreen(place: PlaceOf<'mentionFeed'>) {
  const feed = useShell().use(feedScreen);
  if (place.surface === 'search') return <SearchScreen />;
  return feed && !place.surface ? <Awaited load={feed} props={place} /> : <NotificationsScreen />;
}
