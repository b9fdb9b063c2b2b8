import { serverClock } from '#core/backend/serverClock.ts';
import { isReleaseFeatureEnabled } from '#core/config/releaseManifest.ts';
import { clock } from '#core/realtime/clock.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { notificationPolicy, type VisibleEvent, visibleEvents } from '#shell/navigation/badgeFacts.ts';

const week = 604_800_000;

const count = ({ use }: Pick<Shell, 'use'>, choose: (events: readonly VisibleEvent[]) => readonly VisibleEvent[]) =>
  deriveStore({ events: use(visibleEvents), policy: use(notificationPolicy), clock }, ({ events, policy }) =>
    policy.doNotDisturb || !isReleaseFeatureEnabled('events') ? 0 : countUpcomingEvents(choose(events)),
  );

/** How many events the next seven days bring. Whoever doesn't want to be disturbed isn't told. */
export const eventUpcoming = kept('eventUpcoming', shell => count(shell, events => events));

/** Of these, how many wait for the person's answer. Nobody has to be told of what they plan themselves. */
export const eventUnanswered = kept('eventUnanswered', shell =>
  count(shell, events => events.filter(event => isUnanswered(event, shell.userId))),
);

const isUnanswered = ({ currentUserRsvp, createdBy }: VisibleEvent, userId: string) =>
  !currentUserRsvp && createdBy !== userId;

function isNear({ cancelledAt, currentUserRsvp, startsAt }: VisibleEvent, now: number): boolean {
  const wait = Date.parse(startsAt) - now;
  return !cancelledAt && currentUserRsvp !== 'not_going' && wait >= 0 && wait <= week;
}

export const countUpcomingEvents = (events: readonly VisibleEvent[], now = serverClock.now()): number =>
  new Set(events.filter(event => isNear(event, now)).map(({ id }) => id)).size;

/** Whether it is one of those that the count beside Events tells of. */
export const isAwaitingAnswer = (event: VisibleEvent, userId: string): boolean =>
  isUnanswered(event, userId) && isNear(event, serverClock.now());
