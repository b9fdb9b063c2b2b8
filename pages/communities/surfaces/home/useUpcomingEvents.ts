import { useLoaded } from '#core/loading/useLoaded.ts';
import { communityCalendar, type UpcomingEvent } from '../../events/communityCalendar.ts';

const none: readonly UpcomingEvent[] = [];

export function useUpcomingEvents(communityId: string): readonly UpcomingEvent[] {
  const events = useLoaded(communityId, async () => ({
    ok: true,
    data: await communityCalendar.listUpcoming(communityId),
  }));
  return events.state === 'there' ? events.data : none;
}
