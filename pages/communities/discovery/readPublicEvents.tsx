import type { ServiceResult } from '#core/values/serviceResult.ts';
import { localizationService } from '#i18n/languages/localizationService.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { dayZone } from '../events/communityEvent.ts';
import { EventLeaf } from '../events/EventLeaf.tsx';
import { eventDate } from '../events/eventDate.ts';
import { eventService } from '../events/eventService.ts';
import type { FoundThing } from './discoverySources.ts';

const most = 50;

/** Events that are open to everybody, the next one first. */
export async function readPublicEvents(
  { navigation }: Pick<Shell, 'navigation'>,
  signal: AbortSignal,
): Promise<ServiceResult<readonly FoundThing[]>> {
  const events = await eventService.listEvents({ filter: 'discover', limit: most, signal });
  if (!events.ok) return events;
  const locale = localizationService.getLanguage();
  return {
    ok: true,
    data: events.data.map(event => ({
      id: event.id,
      title: event.title,
      detail: eventDate(event.startsAt, locale, dayZone(event)).when,
      about: event.shortDescription ?? '',
      start: <EventLeaf startsAt={event.startsAt} {...dayZone(event)} />,
      open: () => void navigation.open({ view: 'events', eventId: event.id }),
    })),
  };
}
