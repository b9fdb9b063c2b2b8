import { readByIds } from '#core/backend/bulkReads.ts';
import { serverClock } from '#core/backend/serverClock.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { localizationService } from '#i18n/languages/localizationService.ts';
import { renderLocalNotificationCopy } from '#notifications/inbox/localNotificationCopy.ts';
import { notificationCenter } from '#notifications/inbox/notificationCenter.ts';
import { routeNotification } from '#notifications/routing/notificationRouting.ts';
import { nativeNotificationService } from '#notifications/toasts/nativeNotificationService.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { notificationPolicy } from '#shell/navigation/badgeFacts.ts';
import type { RadioSessionStatus } from '../catalogue/audioRecords.ts';
import { detectRadioReminderEvent, type RadioReminderEvent } from './detectRadioReminderEvent.ts';
import { radioReminderStore } from './radioReminderStore.ts';

const pause = 30_000;
/** Nobody tells of reminders that are set on another device. Whoever is told a quarter of an hour before hears of them in time. */
const longestOutdated = 300_000;

interface AwaitedRow {
  readonly id: string;
  readonly community_id: string;
  readonly channel_id: string | null;
  readonly title: string;
  readonly status: RadioSessionStatus;
  readonly starts_at: string;
}

/** Tells people of the broadcasts that they wait for, whatever screen they look at. It ends with the sign-in. */
export function remindOfBroadcasts(shell: Shell): () => void {
  const reminders = shell.use(radioReminderStore);
  let timer: ReturnType<typeof setTimeout>;
  let readAt = 0;

  async function look(): Promise<void> {
    if (!reminders.isKnown() || Math.abs(Date.now() - readAt) >= longestOutdated) {
      readAt = Date.now();
      await reminders.refresh();
    }
    const client = serviceBackend.getClient();
    const awaited = reminders.getSnapshot().filter(({ status }) => status === 'scheduled' || status === 'live');
    if (!client || !awaited.length || shell.hasEnded) return;
    const { data: rows } = await readByIds<AwaitedRow>(
      awaited.map(one => one.radioSessionId),
      slice =>
        client.from('radio_sessions').select('id, community_id, channel_id, title, status, starts_at').in('id', slice),
    );
    for (const reminder of awaited) {
      const row = rows.find(({ id }) => id === reminder.radioSessionId);
      const session = row && { status: row.status, startsAt: row.starts_at };
      const news = session && detectRadioReminderEvent(reminder, session, serverClock.now());
      if (news && (await reminders.claimRadioReminderEvent(reminder, session, news)) && !shell.hasEnded)
        await tell(shell, row, news);
    }
  }
  async function follow(): Promise<void> {
    await look();
    if (!shell.hasEnded) timer = setTimeout(follow, pause);
  }
  void follow();
  return () => clearTimeout(timer);
}

async function tell(
  { use, features }: Shell,
  row: AwaitedRow,
  { kind: event, key }: RadioReminderEvent,
): Promise<void> {
  if (event === 'stale') return;
  const { id: radioSessionId, title: show, starts_at: startsAt } = row;
  const place = { communityId: row.community_id, ...(row.channel_id && { channelId: row.channel_id }) };
  const { communityId } = place;
  const localCopy = { kind: 'radio', event, show, startsAt } as const;
  const copy = await renderLocalNotificationCopy(features, localCopy, localizationService.getLanguage());
  const category = event === 'live' ? 'radio_live' : 'radio_reminder';
  const id = `radio-${radioSessionId}-${key}`;
  const { title, preview } = copy;
  if (routeNotification({ category, communityId }, use(notificationPolicy).getSnapshot()).inbox) {
    use(notificationCenter).add({
      id,
      category: 'event',
      preferenceCategory: category,
      localCopy,
      title,
      preview,
      createdAt: new Date().toISOString(),
      context: { kind: 'community', label: copy.context, ...place, radioSessionId },
    });
  }
  await use(nativeNotificationService).showNotification({
    title,
    body: preview,
    category,
    tag: id,
    routing: place,
    deepLink: `zuvan://radio/${communityId}/session/${radioSessionId}`,
  });
}
