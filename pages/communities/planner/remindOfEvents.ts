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
import { eventReminderService, reminderMinutes } from '../events/eventReminderService.ts';
import { findEvent } from '../events/findEvent.ts';
import { ownEvents } from '../events/ownEvents.ts';

const lead = reminderMinutes * 60_000;
/** So long the backend has to tell of it first. Its clock may be half a minute behind what is known of it. */
const patience = 45_000;
/** So long after its start nobody has to be told any more that an event begins. */
const latest = 60_000;

/**
 * The backend reminds people of their events, and cards tell of it. Without a connection, or where there are no cards of
 * it, this does, at the time that was known last. It ends with the sign-in.
 */
export function remindOfEvents(shell: Shell): () => void {
  const events = shell.use(ownEvents);
  /** When to tell of each event and start; infinity once that is done. */
  const times = new Map<string, number>();
  /** The events that nobody wanted to be reminded of, when this was looked at last. */
  let unasked: readonly string[] = [];
  let stopWaiting: (() => void) | undefined;
  /** Read again when they were due. While nobody looks at the window, the page hears of no change. */
  const current = new Map<string, CommunityEvent>();
  let hasEnded = false;

  async function tell(event: CommunityEvent): Promise<void> {
    const { id, startsAt } = event;
    if (!isLeftToUs()) {
      await new Promise(done => setTimeout(done, patience));
      const [card, read] = await Promise.all([eventReminderService.showsCard(id), findEvent(id)]);
      if (hasEnded || (card.ok && card.data)) return;
      if (read.ok && (!read.data?.reminderSet || read.data.cancelledAt)) return;
      if (read.ok && read.data && read.data.startsAt !== startsAt) {
        current.set(id, read.data);
        return settle();
      }
    }
    await remind(shell, event);
  }
  function settle(): void {
    stopWaiting?.();
    const now = serverClock.now();
    const all = events.getSnapshot().map(event => {
      const read = current.get(event.id);
      return read && read.updatedAt > event.updatedAt ? read : event;
    });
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
      void tell(event);
    }
    unasked = all.flatMap(({ id, reminderSet }) => (reminderSet ? [] : id));
    stopWaiting = next < Infinity ? runAt(next, settle, serverClock.now) : undefined;
  }
  const stop = events.subscribe(settle);
  settle();
  return () => {
    hasEnded = true;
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
