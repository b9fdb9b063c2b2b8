import { createStore } from '#core/state/store.ts';
import type { NotificationCenter, NotificationInbox, NotificationItem } from './notificationItem.ts';

/** For tests. */
export const sampleNotification = (changes: Partial<NotificationItem> = {}): NotificationItem => ({
  id: 'n',
  category: 'system',
  title: 'Something happened',
  preview: '',
  createdAt: new Date().toISOString(),
  context: { kind: 'none', label: '' },
  ...changes,
});

/** For tests: an inbox that no backend knows of. */
export function createSampleCenter(...items: NotificationItem[]) {
  const inbox = createStore<NotificationInbox>({ items, isLoading: false, readFailed: false });
  const change = (next: (items: readonly NotificationItem[]) => readonly NotificationItem[]) =>
    inbox.update(current => ({ ...current, items: next(current.items) }));
  const read = (item: NotificationItem) => ({ ...item, readAt: item.readAt ?? new Date().toISOString() });
  return {
    ...inbox,
    start: () => () => {},
    add() {},
    retryRemoteRead() {},
    markRead: (id: string) => change(all => all.map(item => (item.id === id ? read(item) : item))),
    markAllRead: () => change(all => all.map(read)),
    delete: (id: string) => change(all => all.filter(item => item.id !== id)),
  } satisfies NotificationCenter;
}
