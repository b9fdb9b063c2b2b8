import type { LocalNotificationCopy } from '#notifications/inbox/noticeKinds.ts';
import type { NotificationItem } from '#notifications/inbox/notificationItem.ts';
import { useNewestNotice } from '#notifications/inbox/useNewestNotice.ts';
import { useReadNotices } from '#notifications/inbox/useReadNotices.ts';

type BusinessNews = Extract<
  LocalNotificationCopy,
  { kind: 'businessRole' | 'campaignReview' | 'categoryReview' | 'productReview' | 'profileReview' }
>;

/**
 * Names the latest news of this kind that may be about a business, so that a view can read again what it tells of: not every
 * backend says which business it is. What surely is about this one counts as read where the view shows all of it.
 */
export function useBusinessNews(
  kind: BusinessNews['kind'],
  organizationId: string,
  showsAll = true,
): string | undefined {
  const isAbout =
    (...ids: readonly (string | undefined)[]) =>
    ({ localCopy }: NotificationItem): boolean =>
      localCopy?.kind === kind && ids.includes((localCopy as BusinessNews).organizationId);
  useReadNotices(isAbout(organizationId), showsAll);
  return useNewestNotice(isAbout(organizationId, undefined));
}
