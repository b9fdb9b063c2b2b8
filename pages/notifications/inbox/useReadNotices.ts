import { useEffect, useRef } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { notificationCenter } from './notificationCenter.ts';
import type { NotificationItem } from './notificationItem.ts';

/** What tells of something is no news in the inbox any more once the person has read it in its place. */
export function useReadNotices(isAbout: (notice: NotificationItem) => boolean, isReading: boolean): void {
  const inbox = useShell().use(notificationCenter);
  const unread = useStoreValue(inbox, ({ items }) =>
    isReading ? items.filter(item => !item.readAt && isAbout(item)) : [],
  );
  /** Each is told once: a backend that refuses it would go on answering that it is unread. */
  const told = useRef(new Set<string>());
  useEffect(() => {
    for (const { id } of unread) {
      if (told.current.has(id)) continue;
      told.current.add(id);
      inbox.markRead(id);
    }
  }, [inbox, unread]);
}
