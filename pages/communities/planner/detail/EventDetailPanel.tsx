import { renderLinkedText } from '#chat/body/renderLinkedText.tsx';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Aside } from '#ui/layout/Sheet.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { type CommunityEvent, dayZone } from '../../events/communityEvent.ts';
import { EventCover } from '../../events/EventCover.tsx';
import { EventAnswers } from './EventAnswers.tsx';
import { EventAttendees } from './EventAttendees.tsx';
import { EventComments } from './EventComments.tsx';
import { EventFactList } from './EventFactList.tsx';
import { EventHeadline } from './EventHeadline.tsx';
import { EventPlace } from './EventPlace.tsx';
import { EventTools } from './EventTools.tsx';
import { OrganiserTools } from './OrganiserTools.tsx';
import { RoomButton } from './RoomButton.tsx';
import { TellPeople } from './TellPeople.tsx';
import { useEventActions } from './useEventActions.ts';
import './EventDetailPanel.css';

export interface EventViewProps {
  event: CommunityEvent;
  isOrganiser: boolean;
  /** Another whenever something about events has changed. */
  news: number;
  onChange(event: CommunityEvent): void;
}

interface EventDetailPanelProps extends EventViewProps {
  /** The day on which somebody pressed, if it only follows this one. */
  laterDate: string | undefined;
  onClose: (() => void) | undefined;
}

/** All about one event, beside the list that it was chosen from. */
export function EventDetailPanel({ event, laterDate, isOrganiser, news, onChange, onClose }: EventDetailPanelProps) {
  const { t } = useTranslation('events');
  const actions = useEventActions(event, onChange);
  return (
    <Aside className="communities-event-aside" label={t('detail.aria')} onClose={onClose}>
      <ScrollArea>
        <EventCover event={event} fade />
        <div>
          <EventHeadline event={event} />
          {laterDate && (
            <Notice>
              {t('detail.notOpenYet', {
                later: dateTimeService.formatEventDay(laterDate, dayZone(event)),
                date: dateTimeService.formatEventDay(event.startsAt, dayZone(event)),
              })}
            </Notice>
          )}
          {isOrganiser && <TellPeople event={event} />}
          <EventFactList event={event} />
          <RoomButton event={event} />
          <p className="communities-event-about">
            {renderLinkedText(event.description || event.shortDescription || t('card.noDescription'))}
          </p>
          {event.rules && <p className="communities-event-about">{renderLinkedText(event.rules)}</p>}
          <EventTools event={event} actions={actions} />
          <EventAttendees key={`people ${event.id}`} event={event} />
          <EventAnswers key={`answers ${event.id}`} event={event} isOrganiser={isOrganiser} />
          {isOrganiser && <OrganiserTools event={event} news={news} onChange={onChange} />}
          {event.communityId && <EventPlace event={event} />}
          <EventComments key={`comments ${event.id}`} event={event} news={news} />
        </div>
      </ScrollArea>
    </Aside>
  );
}
