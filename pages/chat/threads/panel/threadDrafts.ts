import { kept } from '#shell/kernel/kept.ts';

/** What the person has begun to write in threads. It stays while they are signed in, whatever closes the panel. */
export const threadDrafts = kept('threadDrafts', () => {
  const drafts = new Map<string, string>();
  return {
    read: (threadId: string): string => drafts.get(threadId) ?? '',
    keep(threadId: string, text: string): void {
      if (text) drafts.set(threadId, text);
      else drafts.delete(threadId);
    },
  };
});
