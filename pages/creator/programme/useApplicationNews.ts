import type { LocalNotificationCopy } from '#notifications/inbox/noticeKinds.ts';
import { useLatestNews } from '#notifications/inbox/useLatestNews.ts';

type Program = Extract<LocalNotificationCopy, { kind: 'application' }>['program'];

/** Names the latest news of the person's applications to a program. */
export const useApplicationNews = (program: Program): string | undefined =>
  useLatestNews(({ localCopy }) => localCopy?.kind === 'application' && localCopy.program === program);
