import type { ApplicationProgram } from './notificationItem.ts';
import { useLatestNews } from './useLatestNews.ts';

/** Names the latest news of the person's applications to a program. */
export const useApplicationNews = (program: ApplicationProgram): string | undefined =>
  useLatestNews(({ localCopy }) => localCopy?.kind === 'application' && localCopy.program === program);
