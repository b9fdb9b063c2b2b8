import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { eventDate } from './eventDate.ts';
import './EventLeaf.css';

interface EventLeafProps {
  startsAt: string;
  /** Whose calendar it is; the reader's own without it. */
  timeZone?: string;
  /** Names the day of the week as well. */
  isLarge?: boolean | undefined;
}

/** The day of an event as a leaf of a calendar. */
export function EventLeaf({ startsAt, isLarge, ...zone }: EventLeafProps) {
  const { locale } = useTranslation('events');
  const { month, day, weekday } = eventDate(startsAt, locale, zone);
  return (
    <time className="communities-event-leaf" dateTime={startsAt} data-large={isLarge}>
      <small>{month}</small>
      {day}
      {isLarge && <span>{weekday}</span>}
    </time>
  );
}
