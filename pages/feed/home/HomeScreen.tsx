import { NotificationsScreen } from '#notifications/panel/NotificationsScreen.tsx';
import type { PlaceOf } from '#shell/navigation/places.ts';
import { SearchScreen } from '#shell/surfaces/SearchScreen.tsx';
import { FeedHome } from './FeedHome.tsx';

export function HomeScreen(place: PlaceOf<'mentionFeed'>) {
  if (place.surface === 'search') return <SearchScreen key={place.query} query={place.query} />;
  if (place.surface) return <NotificationsScreen />;
  return <FeedHome {...place} />;
}
