import type { ReadableStore } from '#core/state/store.ts';
import type { NotificationInbox, NotificationItem } from './notificationItem.ts';

/** Calls back when the inbox gets something new of a kind. What waited before the first look is no news. */
export function followNewest(
  inbox: ReadableStore<NotificationInbox>,
  isMeant: (item: NotificationItem) => boolean,
  onNews: () => void,
): () => void {
  const findNewest = ({ isLoading, items }: NotificationInbox) =>
    isLoading ? undefined : (items.find(isMeant)?.id ?? null);
  let newest = findNewest(inbox.getSnapshot());
  return inbox.subscribe(now => {
    const before = newest;
    newest = findNewest(now);
    if (before !== undefined && newest && newest !== before) onNews();
  });
}
