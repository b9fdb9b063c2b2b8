import type { FeedFilter, FeedTab } from './feedUiStateStore.ts';
import type { MentionFeedItem } from './mentionFeedItem.ts';

interface FeedSelection {
  readonly tab: FeedTab;
  readonly filter: FeedFilter | null;
  readonly followedUserIds: readonly string[];
}

const day = 86_400_000;

const isWithin = (days: number, { createdAt }: MentionFeedItem): boolean => {
  const age = Date.now() - Date.parse(createdAt);
  return age >= 0 && age <= days * day;
};

const filters: { readonly [filter in FeedFilter]: (item: MentionFeedItem) => boolean } = {
  today: item => isWithin(1, item),
  week: item => isWithin(7, item),
  unread: item => item.isUnread,
  saved: item => item.isSaved,
  text: () => true,
  radio: () => false,
  podcast: () => false,
};

/** What stands under a tab and a filter. The people whom somebody follows also bring in what names them. */
export function filterFeed(items: readonly MentionFeedItem[], { tab, filter, followedUserIds }: FeedSelection) {
  const isFollowed = ({ authorId, mentionedUserIds }: MentionFeedItem) =>
    [authorId, ...mentionedUserIds].some(id => followedUserIds.includes(id));
  return items.filter(item => (tab === 'feed' || isFollowed(item)) && (!filter || filters[filter](item)));
}
