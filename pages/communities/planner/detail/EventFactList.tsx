import { renderLinkedText } from '#chat/body/renderLinkedText.tsx';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { browserTimeZone } from '#core/values/zonedTime.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { type CommunityEvent, dayZone } from '../../events/communityEvent.ts';
import { findUsualVenue, listLaterDates } from '../../events/eventRepeat.ts';
import { useLocationLabel } from '../../events/useLocationLabel.ts';
import { useAttendance } from '../look/useAttendance.ts';
import { useRepeat } from '../look/useRepeat.ts';
import { roomIcons, useEventRoom } from '../look/voiceRooms.ts';
import './EventFactList.css';

/** When and where, first as the person's own clock has it. */
export function EventFactList({ event }: { event: CommunityEvent }) {
  const { t, locale } = useTranslation('events');
  const { startsAt, endsAt, isAllDay, scheduleTimezone, externalMeetingUrl } = event;
  const kind = useLocationLabel(event.locationType);
  const venue = String(event.locationData.venueName ?? '');
  const room = useEventRoom(event);
  const repeat = useRepeat(event.recurrenceRule);
  const place = venue || room?.name || kind;
  const own = isAllDay
    ? dateTimeService.formatEventDay(startsAt, { timeZone: scheduleTimezone })
    : dateTimeService.formatEventStart(startsAt);
  const day = new Intl.DateTimeFormat(getUiLanguageTag(locale), {
    day: 'numeric',
    month: 'short',
    ...(isAllDay && { timeZone: scheduleTimezone }),
  });
  // A whole day ends with the midnight after it.
  const last = endsAt && new Date(Date.parse(endsAt) - Number(isAllDay));
  const keyOf = (time: string | Date) => dateTimeService.getCalendarDayKey(time, dayZone(event));
  const isSameDay = last && keyOf(startsAt) === keyOf(last);
  const writeEnd = isSameDay ? dateTimeService.formatEventTime : dateTimeService.formatEventStart;
  const end = last && (isAllDay ? !isSameDay && day.format(last) : writeEnd(last));
  const next = listLaterDates(event).slice(0, 2).map(day.format);
  return (
    <ul className="communities-event-facts">
      <li>
        <Icon name="calendar" size={18} />
        <span>
          <b>{own}</b>
          {end && <small>{t('detail.until', { time: end })}</small>}
          {!isAllDay && isElsewhere(startsAt, scheduleTimezone) && (
            <small>{dateTimeService.formatEventStart(startsAt, { timeZone: scheduleTimezone })}</small>
          )}
          {repeat && <small>{repeat}</small>}
          {next.length > 0 && (
            <small>
              {[t('detail.thenDates', { dates: next.join(', ') }), findUsualVenue(event)].filter(Boolean).join(' · ')}
            </small>
          )}
        </span>
      </li>
      {(place || externalMeetingUrl) && (
        <li>
          <Icon name={venue ? 'mapPin' : (roomIcons[event.locationType] ?? 'globe')} size={18} />
          <span>
            {place && <b>{place}</b>}
            {externalMeetingUrl && <small>{renderLinkedText(externalMeetingUrl)}</small>}
          </span>
        </li>
      )}
      <li>
        <Icon name="users" size={18} />
        <span>{useAttendance(event)}</span>
      </li>
    </ul>
  );
}

/** Whether the clocks show another time where the event was planned. */
function isElsewhere(startsAt: string, timeZone: string): boolean {
  const here = dateTimeService.formatEventStart(startsAt, {
    timeZone: browserTimeZone(),
  });
  return here !== dateTimeService.formatEventStart(startsAt, { timeZone });
}
