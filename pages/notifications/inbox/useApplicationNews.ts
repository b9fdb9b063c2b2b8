import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { notificationCenter } from './notificationCenter.ts';
import type { ApplicationProgram, NotificationItem } from './notificationItem.ts';
import { useReadNotices } from './useReadNotices.ts';

/** Names the latest news of the person's applications to a program. Whoever asks shows them, so they count as read. */
export function useApplicationNews(program: ApplicationProgram): string | undefined {
  const isAbout = ({ localCopy }: NotificationItem) =>
    localCopy?.kind === 'application' && localCopy.program === program;
  useReadNotices(isAbout, true);
  return useStoreValue(useShell().use(notificationCenter), ({ items }) => items.find(isAbout)?.id);
}
