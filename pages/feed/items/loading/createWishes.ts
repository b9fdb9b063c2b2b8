import type { MentionFeedItem } from '../mentionFeedItem.ts';

/** What the person has done with entries while the backend hasn't confirmed it: no answer shows the opposite meanwhile. */
export function createWishes() {
  const wishes = new Set<{ readonly messageId: string; readonly changes: Partial<MentionFeedItem> }>();
  return {
    /** The answer ends it. */
    add(messageId: string, changes: Partial<MentionFeedItem>): () => void {
      const wish = { messageId, changes };
      wishes.add(wish);
      return () => wishes.delete(wish);
    },
    keep: (items: readonly MentionFeedItem[]): readonly MentionFeedItem[] =>
      [...wishes].reduce(
        (known, { messageId, changes }) =>
          known.map(item => (item.messageId === messageId ? { ...item, ...changes } : item)),
        items,
      ),
  };
}
