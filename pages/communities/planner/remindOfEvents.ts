import { featureFlagService } from '#core/flags/featureFlagService.ts';
import { networkStatusService } from '#core/network/networkStatusService.ts';
import { localizationService } from '#i18n/languages/localizationService.ts';
import { renderLocalNotificationCopy } from '#notifications/inbox/localNotificationCopy.ts';
import { nativeNotificationService } from '#notifications/toasts/nativeNotificationService.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import type { CommunityEvent } from '../events/communityEvent.ts';
import { reminderMinutes } from '../events/eventReminderService.ts';
import { ownEvents } from '../events/ownEvents.ts';

const lead = reminderMinutes * 60_000;
/** Timers can't wait longer than 24 days. */
const longestWait = 2_147_000_000;

/**
 * The backend reminds people of their events, and cards tell of it. Without a connection, or where there are no cards,
 * this does, at the time that was known last. It ends with the sign-in.
 */
export function remindOfEvents(shell: Shell): () => void {
  const events = shell.use(ownEvents);
  const told = new Set<string>();
  let timer: ReturnType<typeof setTimeout> | undefined;

  function settle(): void {
    clearTimeout(timer);
    const now = Date.now();
    const coming = events
      .getSnapshot()
      .filter(({ reminderSet, startsAt }) => reminderSet && Date.parse(startsAt) > now);
    for (const event of coming) {
      const key = `${event.id} ${event.startsAt}`;
      if (Date.parse(event.startsAt) - lead > now || told.has(key)) continue;
      told.add(key);
      if (isLeftToUs()) void remind(shell, event);
    }
    const next = Math.min(...coming.map(({ startsAt }) => Date.parse(startsAt) - lead).filter(time => time > now));
    if (next < Infinity) timer = setTimeout(settle, Math.min(next - now, longestWait));
  }
  const stop = events.subscribe(settle);
  settle();
  return () => {
    clearTimeout(timer);
    stop();
  };
}

const isLeftToUs = () =>
  networkStatusService.getSnapshot().product === 'OFFLINE' ||
  !featureFlagService.isEnabled('DESKTOP_NOTIFICATIONS_ENABLED');

async function remind({ use }: Shell, { id, title, startsAt, communityId }: CommunityEvent): Promise<void> {
  const news = { kind: 'plannedEvent', event: 'reminder', title, startsAt, place: '' } as const;
  const copy = await renderLocalNotificationCopy(news, localizationService.getLanguage());
  await use(nativeNotificationService).showNotification({
    title,
    body: copy.preview,
    category: 'event_reminder',
    tag: `event-reminder-${id}`,
    deepLink: `zuvan://events/${id}`,
    routing: { communityId },
  });
}
