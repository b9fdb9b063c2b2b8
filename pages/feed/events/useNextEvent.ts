import type { CommunityEvent } from '#communities/events/communityEvent.ts';
import { ownEvents } from '#communities/events/ownEvents.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';

/** The one that goes on or begins first. */
export function findNextEvent(events: readonly CommunityEvent[], now = Date.now()): CommunityEvent | undefined {
  return events
    .filter(({ status }) => status === 'published' || status === 'live')
    .filter(({ startsAt, endsAt = startsAt }) => Date.parse(endsAt) >= now)
    .toSorted((one, other) => Date.parse(one.startsAt) - Date.parse(other.startsAt))[0];
}

/** What stands above it, in the feed's texts. */
export const nextEventTitle = ({ startsAt }: CommunityEvent) =>
  Date.parse(startsAt) > Date.now() ? 'home.stats.events' : 'event.card.liveNow';

export const useNextEvent = () => useStoreValue(useShell().use(ownEvents), events => findNextEvent(events));
