import { timeOf } from './feedEntry.ts';
import type { MentionFeedItem } from './mentionFeedItem.ts';

type Items = readonly MentionFeedItem[];

const mostItems = 200;

const compare = (one: MentionFeedItem, other: MentionFeedItem): number =>
  timeOf(other) - timeOf(one) || (one.messageId < other.messageId ? 1 : -1);

const index = (items: Items) => new Map(items.map(item => [item.messageId, item]));

/** The newest first, one for each message: the last copy counts. */
const arrange = (items: Items): Items => [...index(items).values()].sort(compare).slice(0, mostItems);

/** What was read stays read, whatever an older answer says. */
export function mergePage(known: Items, incoming: Items): Items {
  const held = index(known);
  const isRead = (item: MentionFeedItem) => held.get(item.messageId)?.isUnread === false;
  return arrange([...known, ...incoming.map(item => (isRead(item) ? { ...item, isUnread: false } : item))]);
}

/**
 * Brings the newest entries up to date without moving what people read: new ones wait until they are asked for, and those
 * that have left the feed go. What the person has just written themselves is there at once.
 */
export function mergeRealtimeHead(
  known: Items,
  waiting: Items,
  head: Items,
  ownId: string,
): { items: Items; waiting: Items } {
  const newest = arrange(head);
  const fresh = index(newest);
  const last = newest.at(-1);
  const isOlder = (item: MentionFeedItem) => last !== undefined && compare(item, last) > 0;
  const stays = (item: MentionFeedItem) => fresh.has(item.messageId) || isOlder(item);
  const kept = known.filter(stays);
  const held = index(kept);
  const items = kept.map(item => {
    const next = fresh.get(item.messageId);
    return next ? { ...next, isUnread: item.isUnread && next.isUnread } : item;
  });
  const stillWaiting = waiting.filter(item => stays(item) && !held.has(item.messageId));
  const added = newest.filter(item => !held.has(item.messageId));
  return {
    items: arrange([...items, ...added.filter(item => item.authorId === ownId)]),
    waiting: arrange([...stillWaiting, ...added.filter(item => item.authorId !== ownId)]),
  };
}
