import { localPageStorage } from '#core/storage/pageStorage.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { MentionFeedItem } from '../items/mentionFeedItem.ts';

const storageKey = 'zuvan.feedPostsRead.v1';
const mostPosts = 500;

/** What the person has read on this device without the backend knowing: not every one can remember single posts. */
export const feedReadMarks = kept('feedReadMarks', ({ userId }) => {
  const ownKey = `${storageKey}.${userId}`;
  const readPosts = (): readonly unknown[] => {
    const stored = localPageStorage.readJson(ownKey);
    return Array.isArray(stored) ? stored : [];
  };
  return {
    keep(messageId: string): void {
      localPageStorage.writeJson(ownKey, [...readPosts().filter(id => id !== messageId), messageId].slice(-mostPosts));
    },
    /** Lays the marks over what the backend says. */
    apply(items: readonly MentionFeedItem[]): readonly MentionFeedItem[] {
      if (!items.some(({ isUnread }) => isUnread)) return items;
      const posts = new Set(readPosts());
      return items.map(item => (item.isUnread && posts.has(item.messageId) ? { ...item, isUnread: false } : item));
    },
  };
});
