import type { NotificationItem } from './notificationItem.ts';
import { useNewestNotice } from './useNewestNotice.ts';
import { useReadNotices } from './useReadNotices.ts';

/** Names the latest news of something. Whoever asks shows what it tells of, so all of them count as read. */
export function useLatestNews(isAbout: (notice: NotificationItem) => boolean): string | undefined {
  useReadNotices(isAbout, true);
  return useNewestNotice(isAbout);
}
