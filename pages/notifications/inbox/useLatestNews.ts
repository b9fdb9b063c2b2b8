import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { notificationCenter } from './notificationCenter.ts';
import type { NotificationItem } from './notificationItem.ts';
import { useReadNotices } from './useReadNotices.ts';

/** Names the latest news of something. Whoever asks shows what it tells of, so all of them count as read. */
export function useLatestNews(isAbout: (notice: NotificationItem) => boolean): string | undefined {
  useReadNotices(isAbout, true);
  return useStoreValue(useShell().use(notificationCenter), ({ items }) => items.find(isAbout)?.id);
}
