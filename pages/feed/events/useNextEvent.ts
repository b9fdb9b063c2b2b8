import { useEffect, useState } from 'react';
import type { CommunityEvent } from '#communities/events/communityEvent.ts';
import { usualEventLength } from '#communities/events/eventCountdownStatus.ts';
import { ownEvents } from '#communities/events/ownEvents.ts';
import { serverClock } from '#core/backend/serverClock.ts';
import { runAt } from '#core/state/runAt.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { type PlannedBroadcast, plannedBroadcasts } from './plannedBroadcasts.ts';

export type NextEvent = CommunityEvent | PlannedBroadcast;

const endOf = ({ startsAt, endsAt }: NextEvent) =>
  endsAt ? Date.parse(endsAt) : Date.parse(startsAt) + usualEventLength;

const isWithoutThem = ({ currentUserRsvp: answer }: NextEvent) => answer === 'not_going' || answer === 'declined';

/** The one that goes on or begins first, but for those to which the person doesn't want to come, or mustn't. */
export function findNextEvent(events: readonly NextEvent[], now = serverClock.now()): NextEvent | undefined {
  return events
    .filter(({ status }) => status === 'published' || status === 'live')
    .filter(event => endOf(event) > now && !isWithoutThem(event))
    .toSorted((one, other) => Date.parse(one.startsAt) - Date.parse(other.startsAt))[0];
}

/** What stands above it, in the feed's texts. */
export const nextEventTitle = ({ startsAt }: NextEvent) =>
  Date.parse(startsAt) > serverClock.now() ? 'home.stats.events' : 'event.card.liveNow';

/** Changes by itself when an event begins or is over. */
export function useNextEvent(): NextEvent | undefined {
  const { use } = useShell();
  const meeting = useStoreValue(use(ownEvents), events => findNextEvent(events));
  const broadcast = useStoreValue(use(plannedBroadcasts), planned => findNextEvent(planned));
  const event = findNextEvent([meeting, broadcast].filter(one => one !== undefined));
  const [, lookAgain] = useState<number>();
  const times = event ? [Date.parse(event.startsAt), endOf(event)] : [];
  const turn = times.find(time => time >= serverClock.now());
  useEffect(() => {
    return turn === undefined ? undefined : runAt(turn + 1, () => lookAgain(turn), serverClock.now);
  }, [turn]);
  return event;
}
