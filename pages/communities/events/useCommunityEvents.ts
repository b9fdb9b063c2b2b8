import { useEffect } from 'react';
import { type Loaded, useLoaded } from '#core/loading/useLoaded.ts';
import type { CommunityEvent } from './communityEvent.ts';
import { eventService } from './eventService.ts';
import { followEventNews } from './followEventNews.ts';

/** What goes on or comes in a community, as it changes. */
export function useCommunityEvents(communityId: string): Loaded<readonly CommunityEvent[]> {
  const events = useLoaded(communityId, signal => eventService.listEvents({ communityIds: [communityId], signal }));
  const { reload } = events;
  useEffect(() => followEventNews(async () => reload()), [reload]);
  return events;
}
