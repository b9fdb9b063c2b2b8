import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { dayZone } from '../../events/communityEvent.ts';
import { EventLeaf } from '../../events/EventLeaf.tsx';
import { EventBadge } from '../look/EventBadge.tsx';
import { EventLine } from '../look/EventLine.tsx';
import { listDates } from './calendarDays.ts';
import type { EventChoiceProps } from './EventCards.tsx';

/** Everything in the list one after the other, whatever the month. */
export function Agenda({ events, chosenId, onChoose }: EventChoiceProps) {
  const { t } = useTranslation('events');
  if (!events.length) {
    return <EmptyRoom scene="calendar" title={t('calendar.agendaEmptyTitle')} text={t('calendar.agendaEmptyBody')} />;
  }
  const dates = listDates(events).toSorted((one, other) => Date.parse(one.startsAt) - Date.parse(other.startsAt));
  return (
    <div className="communities-events-agenda">
      {dates.map(({ event, startsAt, isLater }) => (
        <ListRow
          key={`${event.id} ${startsAt}`}
          start={<EventLeaf startsAt={startsAt} {...dayZone(event)} />}
          title={event.title}
          detail={<EventLine event={{ ...event, startsAt }} isLater={isLater} />}
          end={!isLater && <EventBadge event={event} />}
          absent={isLater}
          current={event.id === chosenId && !isLater}
          onClick={() => onChoose(event.id, isLater ? startsAt : undefined)}
        />
      ))}
    </div>
  );
}
