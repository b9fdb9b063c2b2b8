import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { EventLeaf } from '../../events/EventLeaf.tsx';
import { EventBadge } from '../look/EventBadge.tsx';
import { EventLine } from '../look/EventLine.tsx';
import type { EventChoiceProps } from './EventCards.tsx';

/** Everything in the list one after the other, whatever the month. */
export function Agenda({ events, chosenId, onChoose }: EventChoiceProps) {
  const { t } = useTranslation('events');
  if (!events.length) {
    return <EmptyRoom scene="calendar" title={t('calendar.agendaEmptyTitle')} text={t('calendar.agendaEmptyBody')} />;
  }
  return (
    <div className="communities-events-agenda">
      {events.map(event => (
        <ListRow
          key={event.id}
          start={<EventLeaf startsAt={event.startsAt} />}
          title={event.title}
          detail={<EventLine event={event} />}
          end={<EventBadge event={event} />}
          current={event.id === chosenId}
          onClick={() => onChoose(event.id)}
        />
      ))}
    </div>
  );
}
