/** What somebody has begun to write in a thread. It stays while the page lives, whatever closes the panel. */
const drafts = new Map<string, string>();

export const threadDrafts = {
  read: (userId: string, threadId: string): string => drafts.get(`${userId} ${threadId}`) ?? '',
  keep(userId: string, threadId: string, text: string): void {
    if (text) drafts.set(`${userId} ${threadId}`, text);
    else drafts.delete(`${userId} ${threadId}`);
  },
};
