import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { notificationCenter } from './notificationCenter.ts';
import type { NotificationItem } from './notificationItem.ts';

/** Names the latest notice of something, so that a view can read again what it tells of. It stays as unread as it is. */
export const useNewestNotice = (isAbout: (notice: NotificationItem) => boolean): string | undefined =>
  useStoreValue(useShell().use(notificationCenter), ({ items }) => items.find(isAbout)?.id);
