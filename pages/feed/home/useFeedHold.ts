import { type RefObject, useEffect, useState, useSyncExternalStore } from 'react';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { scrollerOf } from '#ui/layout/ScrollArea.tsx';
import { type createFeed, feed } from '../items/feed.ts';
import { readingPlace } from '../items/readingPlace.ts';

const onePage = 40;
/** So long nobody has begun to read, in milliseconds. */
const arrival = 4000;

const followVisibility = (listener: () => void) => {
  document.addEventListener('visibilitychange', listener);
  return () => document.removeEventListener('visibilitychange', listener);
};

/** Tells the feed what may not move: nothing jumps under the eyes of whoever reads. `top` stands where the list begins. */
export function useFeedHold(top: RefObject<HTMLElement | null>, count: number): void {
  const { navigation, use } = useShell();
  const store = use(feed);
  const place = use(readingPlace);
  const isPageVisible = useSyncExternalStore(followVisibility, () => document.visibilityState === 'visible');
  const [isTopSeen, setTopSeen] = useState(true);
  useEffect(() => {
    const element = top.current!;
    const observer = new IntersectionObserver(([entry]) => setTopSeen(entry!.isIntersecting), {
      root: scrollerOf(element),
    });
    observer.observe(element);
    return () => observer.disconnect();
  }, [top]);
  const isFurtherDown = !isTopSeen || count > onePage;
  const isThere = count > 0;
  useEffect(() => {
    if (isFurtherDown) {
      store.setHold('everything');
      return;
    }
    if (isPageVisible) {
      if (!isThere) return;
      // Whoever has just come back finds what has come meanwhile, and what is arriving.
      const timer = setTimeout(store.setHold, arrival, 'news');
      return () => clearTimeout(timer);
    }
    letGo(store);
  }, [store, isFurtherDown, isPageVisible, isThere]);
  useEffect(
    () => () => {
      const next = navigation.getSnapshot();
      // Whoever looks at somebody's profile comes back to the list as they left it.
      const isLedBack = 'returnTo' in next && next.returnTo?.view === 'mentionFeed';
      if (!isLedBack && !place.find()) letGo(store);
    },
    [store, place, navigation],
  );
}

/** Whoever comes back begins at the top, with what is new. */
function letGo({ setHold, reveal }: ReturnType<typeof createFeed>): void {
  setHold('nothing');
  reveal();
}
