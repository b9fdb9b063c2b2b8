import { dateTimeService } from '#core/settings/dateTimeService.ts';
import type { CommunityEvent } from '../../events/communityEvent.ts';
import { useAttendance } from './useAttendance.ts';
import { useRepeat } from './useRepeat.ts';

interface EventLineProps {
  event: Pick<
    CommunityEvent,
    'startsAt' | 'isAllDay' | 'scheduleTimezone' | 'recurrenceRule' | 'attendeeCount' | 'capacity'
  >;
}

/** When it is, how often and how many come, in one line. */
export function EventLine({ event }: EventLineProps) {
  const { startsAt, isAllDay, scheduleTimezone: timeZone } = event;
  const when = isAllDay
    ? dateTimeService.formatEventDay(startsAt, { timeZone })
    : dateTimeService.formatEventStart(startsAt);
  return [when, useRepeat(event.recurrenceRule), useAttendance(event)].filter(Boolean).join(' · ');
}
