import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { AvatarStack } from '#ui/people/AvatarStack.tsx';
import { AttendButton } from '../../events/AttendButton.tsx';
import type { CommunityEvent } from '../../events/communityEvent.ts';
import { EventCover } from '../../events/EventCover.tsx';
import { downloadEventIcs, eventPublicUrl } from '../../events/eventIcs.ts';
import { useEventActions } from '../detail/useEventActions.ts';
import { EventBadge } from '../look/EventBadge.tsx';
import { EventCountdown } from '../look/EventCountdown.tsx';
import { EventLine } from '../look/EventLine.tsx';
import { useAttendees } from '../look/useAttendees.ts';
import './LeadingEvent.css';

const mostFaces = 4;

interface LeadingEventProps {
  event: CommunityEvent;
  onChange(event: CommunityEvent): void;
  onOpen(): void;
}

/** The next one that many will want to know of: half picture, half words. */
export function LeadingEvent({ event, onChange, onOpen }: LeadingEventProps) {
  const { t } = useTranslation('events');
  const { answer, respond } = useEventActions(event, onChange);
  const faces = useAttendees([event], mostFaces)(event.id);
  const about = event.shortDescription ?? event.description;
  return (
    <section className="communities-events-lead" aria-label={event.title}>
      <EventCover event={event} />
      <div>
        <header>
          <Icon name="clock" size={16} filled />
          <EventCountdown event={event} />
          <EventBadge event={event} />
        </header>
        <h2>{event.title}</h2>
        {about && <p>{about}</p>}
        <small>
          <EventLine event={event} />
        </small>
        {event.goingCount > 0 && (
          <span className="communities-events-lead-faces">
            <AvatarStack members={faces} size={26} />
          </span>
        )}
        <footer>
          <AttendButton answer={answer} hasIcon onAttend={() => respond('going')} />
          {/* Where there is no room for all three, the icon doesn't stand alone. */}
          <div>
            <Button kind="quiet" onClick={onOpen}>
              {t('card.openDetails')}
            </Button>
            <IconButton
              icon="calendarPlus"
              label={t('share.addToCalendar')}
              onClick={() => downloadEventIcs(event, eventPublicUrl(event.id))}
            />
          </div>
        </footer>
      </div>
    </section>
  );
}
