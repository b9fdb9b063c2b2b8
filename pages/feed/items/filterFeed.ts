import { serverClock } from '#core/backend/serverClock.ts';
import type { FeedEntry, OtherEntry } from './feedEntry.ts';
import type { FeedFilter, FeedTab } from './feedUiStateStore.ts';

interface FeedSelection {
  readonly tab: FeedTab;
  readonly filter: FeedFilter | null;
  readonly followedUserIds: readonly string[];
}

const day = 86_400_000;

const isWithin = (days: number, { createdAt }: FeedEntry): boolean => {
  const age = serverClock.now() - Date.parse(createdAt);
  return age >= 0 && age <= days * day;
};

const filters: { readonly [filter in FeedFilter]: (item: FeedEntry & Partial<OtherEntry>) => boolean } = {
  today: item => isWithin(1, item),
  week: item => isWithin(7, item),
  unread: item => item.isUnread,
  saved: item => item.isSaved,
  text: item => !item.kind,
  radio: item => item.kind === 'radio',
  podcast: item => item.kind === 'podcast',
};

/** What stands under a tab and a filter. The people whom somebody follows also bring in what names them. */
export function filterFeed<Entry extends FeedEntry>(
  items: readonly Entry[],
  { tab, filter, followedUserIds }: FeedSelection,
): Entry[] {
  const isFollowed = ({ authorId, mentionedUserIds }: Entry) =>
    [authorId, ...mentionedUserIds].some(id => followedUserIds.includes(id));
  return items.filter(item => (tab === 'feed' || isFollowed(item)) && (!filter || filters[filter](item)));
}
