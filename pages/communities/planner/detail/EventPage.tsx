import { renderLinkedText } from '#chat/body/renderLinkedText.tsx';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { PageHeader } from '#ui/layout/PageHeader.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Page } from '#ui/layout/Sheet.tsx';
import { HeadingLift } from '#ui/lists/headingLift.ts';
import { EventCover } from '../../events/EventCover.tsx';
import { EventAnswers } from './EventAnswers.tsx';
import { EventAttendees } from './EventAttendees.tsx';
import { EventComments } from './EventComments.tsx';
import type { EventViewProps } from './EventDetailPanel.tsx';
import { EventFactList } from './EventFactList.tsx';
import { EventHeadline } from './EventHeadline.tsx';
import { EventPlace } from './EventPlace.tsx';
import { EventTools } from './EventTools.tsx';
import { OrganiserTools } from './OrganiserTools.tsx';
import { RoomButton } from './RoomButton.tsx';
import { TellPeople } from './TellPeople.tsx';
import { useEventActions } from './useEventActions.ts';
import './EventPage.css';
import { takeLostFocus } from '#ui/surroundings/takeFocus.ts';

/** One event, for whoever comes by an address, a notice or a shared card. */
export function EventPage({ event, isOrganiser, news, onChange, onBack }: EventViewProps & { onBack(): void }) {
  const { t } = useTranslation('events');
  const actions = useEventActions(event, onChange);
  return (
    <Page ref={takeLostFocus} tabIndex={-1} label={event.title} className="communities-event-page">
      <PageHeader
        back={
          <Button kind="quiet" icon="arrowLeft" onClick={onBack}>
            {t('header.title')}
          </Button>
        }
      />
      <ScrollArea>
        <HeadingLift value={1}>
          <div>
            <article>
              <EventCover event={event} />
              <EventHeadline event={event} />
              {isOrganiser && <TellPeople event={event} />}
              <p className="communities-event-about">
                {renderLinkedText(event.description || event.shortDescription || t('card.noDescription'))}
              </p>
              {event.rules && <p className="communities-event-about">{renderLinkedText(event.rules)}</p>}
              <EventComments event={event} news={news} />
            </article>
            <aside aria-label={t('detail.aria')}>
              <div>
                <EventFactList event={event} />
                <RoomButton event={event} />
                <EventTools event={event} actions={actions} />
                <EventAttendees event={event} />
                <EventAnswers event={event} isOrganiser={isOrganiser} />
                {event.communityId && <EventPlace event={event} />}
              </div>
              {isOrganiser && <OrganiserTools event={event} news={news} onChange={onChange} />}
            </aside>
          </div>
        </HeadingLift>
      </ScrollArea>
    </Page>
  );
}
