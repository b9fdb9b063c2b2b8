import { useEffect, useState } from 'react';
import { communityCalendar, type UpcomingEvent } from '../../events/communityCalendar.ts';

const none: readonly UpcomingEvent[] = [];

export function useUpcomingEvents(communityId: string): readonly UpcomingEvent[] {
  const [found, setFound] = useState({ communityId, events: none });
  useEffect(() => {
    let isCurrent = true;
    void communityCalendar.listUpcoming(communityId).then(events => isCurrent && setFound({ communityId, events }));
    return () => {
      isCurrent = false;
    };
  }, [communityId]);
  return found.communityId === communityId ? found.events : none;
}
