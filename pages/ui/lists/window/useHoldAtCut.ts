import { type RefObject, useLayoutEffect, useRef, useState } from 'react';
import { scrollerOf } from '#ui/layout/ScrollArea.tsx';
import type { RowPlaces } from './rowPlaces.ts';

/**
 * A conversation scrolls from its end. When rows go there while the reader is near the other one, the browser first cuts
 * the offset to what is left, and has lost the reader's place by the time it looks for it.
 */
export function useHoldAtCut(list: RefObject<HTMLElement | null>, places: RowPlaces, stickToEnd: boolean) {
  const [known, setKnown] = useState(places);
  const offset = useRef<number>(undefined);
  if (known !== places) {
    setKnown(places);
    const last = known.rows.findLastIndex(row => row.id === places.rows.at(-1)?.id);
    const cut = last < 0 ? 0 : known.top(known.rows.length) - known.top(last + 1);
    // Read now, as long as the rows are there.
    if (stickToEnd && cut > 0) offset.current = scrollerOf(list.current!).scrollTop + cut;
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs when the rows have gone
  useLayoutEffect(() => {
    if (offset.current !== undefined && offset.current < 0) scrollerOf(list.current!).scrollTop = offset.current;
    offset.current = undefined;
  }, [list, places]);
}
