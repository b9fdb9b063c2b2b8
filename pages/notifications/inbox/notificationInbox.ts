import { isDemoDataSource } from '#core/config/dataSourceService.ts';
import { demoData } from '#core/demo/demoData.ts';
import { createStore } from '#core/state/store.ts';
import { isUuid } from '#core/values/isUuid.ts';
import { routeNotification } from '../routing/notificationRouting.ts';
import { formatLocalNotificationCopy } from './localNotificationCopy.ts';
import type { NotificationCenter, NotificationInbox, NotificationItem } from './notificationCenter.ts';
import { type NotificationInboxClient, notificationInboxClient } from './notificationInboxClient.ts';

interface Needs {
  client: NotificationInboxClient;
  isDemo?: boolean;
}

const capacity = 250;
const categories: Partial<Record<NotificationItem['category'], string>> = {
  mention: 'mention',
  reply: 'reply',
  reaction: 'reaction',
  dm: 'direct_message',
  event: 'event_reminder',
};

/** The inbox of whoever is signed in, from `start` until the function that it answers is called. */
export function createNotificationInbox({ client, isDemo = false }: Needs) {
  const empty: NotificationInbox = { items: [], isLoading: !isDemo, readFailed: false };
  const inbox = createStore(empty);
  let endRun: (() => void) | undefined;
  let requestRead = () => {};
  /** What is read while a change is on its way doesn't know of it. */
  let changes = 0;
  let changesUnderway = 0;

  function change(next: (items: readonly NotificationItem[]) => readonly NotificationItem[]): void {
    const items = next(inbox.getSnapshot().items);
    inbox.update(current => ({ ...current, items: items.length || !isDemo ? items : demoData.demoNotifications }));
  }

  async function send(write: () => Promise<boolean>): Promise<void> {
    if (isDemo) return;
    changes += 1;
    changesUnderway += 1;
    await write();
    changesUnderway -= 1;
    requestRead();
  }

  /** One read at a time: marking all as read is told of row by row. */
  function follow(userId: string): () => void {
    let hasEnded = false;
    let isReading = false;
    let isWanted = false;

    async function read(): Promise<void> {
      isWanted = true;
      if (isReading) return;
      isReading = true;
      while (isWanted && !changesUnderway) {
        isWanted = false;
        const before = changes;
        const answer = await client.list();
        if (hasEnded) return;
        if (before !== changes) isWanted = true;
        else if (answer.ok)
          inbox.update(({ items }) => ({ items: merge(items, answer.data), isLoading: false, readFailed: false }));
        else inbox.update(({ items }) => ({ items, isLoading: false, readFailed: true }));
      }
      isReading = false;
    }

    requestRead = () => void read();
    requestRead();
    const stopListening = client.subscribeToChanges(userId, requestRead);
    return () => {
      hasEnded = true;
      requestRead = () => {};
      stopListening();
    };
  }

  const markAsRead = (item: NotificationItem, readAt: string) => (item.readAt ? item : { ...item, readAt });

  return {
    getSnapshot: inbox.getSnapshot,
    subscribe: inbox.subscribe,
    formatLocalNotificationCopy,
    start(userId: string): () => void {
      endRun?.();
      if (isDemo) change(items => items);
      const stop = isDemo ? () => {} : follow(userId);
      endRun = () => {
        stop();
        inbox.set(empty);
        endRun = undefined;
      };
      return endRun;
    },
    add(item) {
      if (isAdmitted(item)) change(items => [item, ...items.filter(({ id }) => id !== item.id)].slice(0, capacity));
    },
    markRead(id) {
      const now = new Date().toISOString();
      change(items => items.map(item => (item.id === id ? markAsRead(item, now) : item)));
      if (isUuid(id)) void send(() => client.markRead(id));
    },
    markAllRead() {
      const now = new Date().toISOString();
      change(items => items.map(item => markAsRead(item, now)));
      void send(client.markAllRead);
    },
    delete(id) {
      change(items => items.filter(item => item.id !== id));
      if (isUuid(id)) void send(() => client.softDelete(id));
    },
    retryRemoteRead: () => requestRead(),
  } satisfies NotificationCenter & { start(userId: string): () => void };
}

/** What the page made up itself stays, unless the backend tells of the same. */
function merge(items: readonly NotificationItem[], rows: readonly NotificationItem[]): readonly NotificationItem[] {
  const eventOf = ({ localCopy, actorId }: NotificationItem) =>
    localCopy?.kind === 'friend' && actorId ? `${localCopy.event} ${actorId}` : undefined;
  const told = new Set(rows.map(eventOf));
  const own = items.filter(item => !isUuid(item.id) && !(eventOf(item) && told.has(eventOf(item))));
  return [...own, ...rows.filter(isAdmitted)].sort((one, other) => (one.createdAt < other.createdAt ? 1 : -1));
}

function isAdmitted({ rewardGrantId, preferenceCategory, category, context }: NotificationItem): boolean {
  if (rewardGrantId) return true;
  const { communityId, channelId } = context;
  return routeNotification({ category: preferenceCategory ?? categories[category] ?? 'system', communityId, channelId })
    .inbox;
}

export const notificationInbox = createNotificationInbox({
  client: notificationInboxClient,
  isDemo: isDemoDataSource,
});
