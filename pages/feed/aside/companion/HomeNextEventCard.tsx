import { dayZone } from '#communities/events/communityEvent.ts';
import { EventLeaf } from '#communities/events/EventLeaf.tsx';
import { eventDate } from '#communities/events/eventDate.ts';
import { useCoverAddress } from '#communities/events/useCoverAddress.ts';
import { useCommunity } from '#communities/joined/useCommunity.ts';
import { openCommunity } from '#communities/opening/openCommunity.ts';
import { serverClock } from '#core/backend/serverClock.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { PlaceCover } from '#ui/people/PlaceCover.tsx';
import { openEvent } from '../../events/openEvent.ts';
import { nextEventTitle, useNextEvent } from '../../events/useNextEvent.ts';
import { SideSection } from '../SideSection.tsx';

/** When the person meets others next. */
export function HomeNextEventCard() {
  const { t, locale } = useTranslation('feed');
  const shell = useShell();
  const event = useNextEvent();
  const place = useCommunity(event?.communityId);
  // The address that came with the event ends after an hour, and home is opened again all day.
  const cover = useCoverAddress(event?.storedCover);
  if (!event) return null;
  const { id, title, startsAt, coverImage, communityId } = event;
  const isAhead = Date.parse(startsAt) > serverClock.now();
  // Whoever reads that it goes on needs no reminder.
  const Reminder = 'Reminder' in event && isAhead ? event.Reminder : undefined;
  return (
    <SideSection title={t(nextEventTitle(event))} label={isAhead ? t('companion.eventsAria') : undefined}>
      <button type="button" className="feed-place-card" onClick={() => openEvent(shell, event)}>
        <PlaceCover seed={communityId || id} picture={cover ?? coverImage ?? place?.bannerUrl} height="low" />
        <span>
          <EventLeaf startsAt={startsAt} {...dayZone(event)} />
          <span>
            <strong>{title}</strong>
            <small>{eventDate(startsAt, locale, dayZone(event)).when}</small>
          </span>
        </span>
      </button>
      {place && (
        <button type="button" className="feed-side-link" onClick={() => void openCommunity(shell, place.id)}>
          {place.name}
        </button>
      )}
      {Reminder && <Reminder id={id} />}
    </SideSection>
  );
}
