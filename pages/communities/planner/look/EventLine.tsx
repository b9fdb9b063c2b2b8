import { dateTimeService } from '#core/settings/dateTimeService.ts';
import type { CommunityEvent } from '../../events/communityEvent.ts';
import { useAttendance } from './useAttendance.ts';

interface EventLineProps {
  event: Pick<CommunityEvent, 'startsAt' | 'isAllDay' | 'scheduleTimezone' | 'attendeeCount' | 'capacity'>;
}

/** When it is and how many come, in one line. */
export function EventLine({ event }: EventLineProps) {
  const { startsAt, isAllDay, scheduleTimezone: timeZone } = event;
  const when = isAllDay
    ? dateTimeService.formatEventDay(startsAt, { timeZone })
    : dateTimeService.formatEventStart(startsAt);
  return (
    <>
      {when} · {useAttendance(event)}
    </>
  );
}
