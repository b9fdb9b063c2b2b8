import { type RefObject, useLayoutEffect, useRef } from 'react';
import { scrollerOf } from '#ui/layout/ScrollArea.tsx';
import { scrollBehavior } from '#ui/layout/scrollBehavior.ts';

/**
 * A conversation scrolls from its end: there the offset is zero, and the browser stays at zero whatever comes or grows.
 * Two things are left to do: take along who is only near the end, and hold who is at the end of rows that go on.
 */
export function useFollowEnd(
  list: RefObject<HTMLElement | null>,
  items: readonly { readonly id: string }[],
  { stickToEnd, nearEnd, moreAfter }: { stickToEnd: boolean; nearEnd: number; moreAfter: boolean },
): { isAtEnd(): boolean } {
  const distance = useRef(0);
  const lastId = useRef(items.at(-1)?.id);

  useLayoutEffect(() => {
    if (!stickToEnd) return;
    const { current: element } = list;
    const scroller = scrollerOf(element!);
    // For the style sheet of `ScrollArea`: with ":has" every new message would cost it a search.
    scroller.dataset.fromEnd = 'true';
    const measure = () => {
      distance.current = -scroller.scrollTop;
    };
    scroller.addEventListener('scroll', measure, { passive: true });
    return () => {
      scroller.removeEventListener('scroll', measure);
      // While it is only out of view the browser remembers how far it was scrolled, counted from there.
      queueMicrotask(() => scroller.contains(element) || delete scroller.dataset.fromEnd);
    };
  }, [list, stickToEnd]);

  useLayoutEffect(() => {
    const before = lastId.current;
    lastId.current = items.at(-1)?.id;
    if (!stickToEnd || before === lastId.current || distance.current > nearEnd) return;
    const scroller = scrollerOf(list.current!);
    if (!moreAfter) {
      if (distance.current > 0) scroller.scrollTo({ top: 0, behavior: scrollBehavior() });
    } else if (distance.current === 0) {
      const row = items.findLastIndex(item => item.id === before);
      const element = list.current!.querySelector(`:scope > [aria-posinset="${row + 1}"]`);
      if (element) {
        scroller.scrollTop = element.getBoundingClientRect().bottom - list.current!.getBoundingClientRect().bottom;
        distance.current = -scroller.scrollTop;
      }
    }
  }, [items, list, stickToEnd, nearEnd, moreAfter]);

  return {
    /** Known without a look at the page, which would have it laid out once more. */
    isAtEnd: () => stickToEnd && distance.current === 0,
  };
}
