import { deviceReadPositions } from '#communities/unread/deviceReadPositions.ts';
import { localPageStorage } from '#core/storage/pageStorage.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { MentionFeedItem } from '../items/mentionFeedItem.ts';

const storageKey = 'zuvan.feedPostsRead.v1';
const mostPosts = 500;

/** What the person has read on this device without the backend knowing, be it a single post or all of its channel. */
export const feedReadMarks = kept('feedReadMarks', ({ userId, use }) => {
  const positions = use(deviceReadPositions);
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
      const channels = positions.list([...new Set(items.map(({ channelId }) => channelId))]);
      const isRead = ({ messageId, channelId, sequence = Number.POSITIVE_INFINITY }: MentionFeedItem) =>
        posts.has(messageId) || sequence <= (channels.get(channelId)?.sequence ?? -1);
      return items.map(item => (item.isUnread && isRead(item) ? { ...item, isUnread: false } : item));
    },
  };
});
