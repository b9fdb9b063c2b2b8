import { serverClock } from '#core/backend/serverClock.ts';
import { featureFlagService } from '#core/flags/featureFlagService.ts';
import { networkStatusService } from '#core/network/networkStatusService.ts';
import { runAt } from '#core/state/runAt.ts';
import { localizationService } from '#i18n/languages/localizationService.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import { renderLocalNotificationCopy } from '#notifications/inbox/localNotificationCopy.ts';
import { nativeNotificationService } from '#notifications/toasts/nativeNotificationService.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { type CommunityEvent, dayZone } from '../events/communityEvent.ts';
import { reminderMinutes } from '../events/eventReminderService.ts';
import { ownEvents } from '../events/ownEvents.ts';

const lead = reminderMinutes * 60_000;
/** So long after its start nobody has to be told any more that an event begins. */
const latest = 60_000;

/**
 * The backend reminds people of their events, and cards tell of it. Without a connection, or where there are no cards,
 * this does, at the time that was known last. It ends with the sign-in.
 */
export function remindOfEvents(shell: Shell): () => void {
  const events = shell.use(ownEvents);
  /** When to tell of each event and start; infinity once that is done. */
  const times = new Map<string, number>();
  /** The events that nobody wanted to be reminded of, when this was looked at last. */
  let unasked: readonly string[] = [];
  let stopWaiting: (() => void) | undefined;

  function settle(): void {
    stopWaiting?.();
    const now = serverClock.now();
    const all = events.getSnapshot();
    let next = Infinity;
    for (const event of all.filter(one => one.reminderSet && Date.parse(one.startsAt) > now - latest)) {
      const { id, startsAt } = event;
      const key = `${id} ${startsAt}`;
      const start = Date.parse(startsAt);
      const isAskedNow = unasked.includes(id);
      // Whoever asks later than the others are told is reminded when it begins.
      if (isAskedNow || !times.has(key)) times.set(key, isAskedNow && start - lead <= now ? start : start - lead);
      const time = times.get(key)!;
      if (time > now) {
        next = Math.min(next, time);
        continue;
      }
      times.set(key, Infinity);
      if (isLeftToUs()) void remind(shell, event);
    }
    unasked = all.flatMap(({ id, reminderSet }) => (reminderSet ? [] : id));
    stopWaiting = next < Infinity ? runAt(next, settle, serverClock.now) : undefined;
  }
  const stop = events.subscribe(settle);
  settle();
  return () => {
    stopWaiting?.();
    stop();
  };
}

const isLeftToUs = () =>
  networkStatusService.getSnapshot().product === 'OFFLINE' ||
  !featureFlagService.isEnabled('DESKTOP_NOTIFICATIONS_ENABLED');

async function remind({ use, features }: Shell, planned: CommunityEvent): Promise<void> {
  const { id, title, startsAt, communityId } = planned;
  const locale = localizationService.getLanguage();
  const news = { kind: 'plannedEvent', event: 'begins', title, startsAt, place: '', ...dayZone(planned) } as const;
  const copy = await renderLocalNotificationCopy(features, news, locale);
  const t = createTranslator('notifications', locale);
  // Whoever opens a sleeping computer may read it later than planned.
  const minutes = Math.ceil((Date.parse(startsAt) - serverClock.now()) / 60_000);
  const isAhead = minutes > 0;
  await use(nativeNotificationService).showNotification({
    title: isAhead ? t('local.event.upcoming', { title }) : title,
    body: isAhead ? t('local.event.startsIn', { minutes }) : copy.preview,
    category: 'event_reminder',
    tag: `event-reminder-${id}`,
    deepLink: `zuvan://events/${id}`,
    routing: { communityId },
  });
}
