import { dateTimeService } from '#core/settings/dateTimeService.ts';
import type { CommunityEvent } from '../../events/communityEvent.ts';
import { useAttendance } from './useAttendance.ts';
import { useRepeat } from './useRepeat.ts';

interface EventLineProps {
  event: Pick<
    CommunityEvent,
    'startsAt' | 'isAllDay' | 'scheduleTimezone' | 'recurrenceRule' | 'attendeeCount' | 'capacity'
  >;
  /** Nobody can say yet that they come. */
  isLater?: boolean;
}

/** When it is, how often and how many come, in one line. */
export function EventLine({ event, isLater }: EventLineProps) {
  const { startsAt, isAllDay, scheduleTimezone: timeZone } = event;
  const when = isAllDay
    ? dateTimeService.formatEventDay(startsAt, { timeZone })
    : dateTimeService.formatEventStart(startsAt);
  const attendance = useAttendance(event);
  return [when, useRepeat(event.recurrenceRule), !isLater && attendance].filter(Boolean).join(' · ');
}
