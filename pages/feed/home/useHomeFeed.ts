import { useEffect, useMemo } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { followedUsers } from '#people/relations/followedUsers.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { feed } from '../items/feed.ts';
import { joinItems } from '../items/feedItems.ts';
import { feedUiStateStore } from '../items/feedUiStateStore.ts';
import { filterFeed } from '../items/filterFeed.ts';
import { useVisibleMentions } from '../items/useVisibleMentions.ts';
import type { HomeFeed } from './homeParts.ts';

/** What the home screen shows of the feed: only what the person may see now, under the tab and filter they chose. */
export function useHomeFeed() {
  const { use } = useShell();
  const store = use(feed);
  useEffect(() => store.open(), [store]);
  const { items: loaded, found, waiting, ...state } = useStoreValue(store);
  const choice = use(feedUiStateStore);
  const { tab, filter } = useStoreValue(choice, ({ tab, filter }) => ({ tab, filter }));
  const followedUserIds = useStoreValue(use(followedUsers));
  const all = useMemo(() => joinItems(loaded, found), [loaded, found]);
  const { items, communities, status, retry } = useVisibleMentions(all);

  const home = useMemo((): HomeFeed => {
    const count = (...[tab, filter]: Parameters<HomeFeed['choose']>) =>
      filterFeed(items, { tab, filter, followedUserIds }).length;
    return {
      ...{ items, communities, tab, filter },
      counts: {
        feed: items.length,
        following: count('following', null),
        unread: count('feed', 'unread'),
        saved: count('feed', 'saved'),
      },
      choose: choice.setSelection,
    };
  }, [items, communities, tab, filter, followedUserIds, choice]);

  const shown = useMemo(() => {
    const selected = filterFeed(items, { tab, filter, followedUserIds });
    if (filter || tab === 'following') return selected;
    // What a filter has found further down stands alone there, without its neighbours.
    const beyond = new Set(found.map(item => item.id));
    for (const item of loaded) beyond.delete(item.id);
    return selected.filter(item => !beyond.has(item.id));
  }, [items, loaded, found, tab, filter, followedUserIds]);

  const isWaiting = state.status === 'loading' || (status === 'loading' && all.length > 0);
  const hasFailed = state.status === 'error' || status === 'error';
  return {
    home,
    shown,
    waitingCount: waiting.length,
    hasMore: state.hasMore,
    isLoadingMore: state.isLoadingMore,
    /** What is there stays, whatever becomes of a later question. */
    status: shown.length ? ('there' as const) : isWaiting ? 'waiting' : hasFailed ? 'failed' : 'there',
    retry() {
      retry();
      void store.refresh();
    },
  };
}
