import { NotificationsRouteSurface } from '#notifications/panel/NotificationsRouteSurface.tsx';
import type { PlaceOf } from '#shell/navigation/places.ts';
import { SearchRouteSurface } from '#shell/surfaces/SearchRouteSurface.tsx';
import { MentionFeedMain } from './MentionFeedMain.tsx';

export function HomeScreen(place: PlaceOf<'mentionFeed'>) {
  if (place.surface === 'search') return <SearchRouteSurface key={place.query} query={place.query} />;
  if (place.surface) return <NotificationsRouteSurface />;
  return <MentionFeedMain {...place} />;
}
