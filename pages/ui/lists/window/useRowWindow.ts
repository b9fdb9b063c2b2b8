import { type RefObject, useCallback, useDeferredValue, useLayoutEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { scrollerOf } from '#ui/layout/ScrollArea.tsx';
import { RowPlaces, type RowSpan } from './rowPlaces.ts';
import { type CutRow, findCutRow, holdBelow, renewAnchor } from './scrollAnchor.ts';
import { useHoldAtCut } from './useHoldAtCut.ts';

/** Stands for the view's height until there is one: with the rows around it, and where those follow later. */
const likelyHeight = { whole: 1000, bare: 600 };

const listRows = ({ first, last }: RowSpan) => Array.from({ length: last - first + 1 }, (_, at) => first + at);

/** How many pixels of a list lie before and behind the part that is in view. */
export interface HiddenParts {
  above: number;
  below: number;
}

interface RowWindowOptions {
  estimate: number;
  stickToEnd: boolean;
  least: number;
  onMove?: ((hidden: HiddenParts) => void) | undefined;
}

/** Decides which rows of a long list exist, and learns their heights. */
export function useRowWindow(
  list: RefObject<HTMLElement | null>,
  items: readonly { readonly id: string }[],
  { estimate, stickToEnd, least, onMove }: RowWindowOptions,
) {
  const [state, setState] = useState(() => {
    const places = new RowPlaces(items, estimate);
    const height = least ? likelyHeight.bare : likelyHeight.whole;
    const top = stickToEnd ? places.top(items.length) - height : 0;
    return { places, span: places.span(top, top + height) };
  });
  let { places, span } = state;
  if (places.rows !== items) {
    const before = places;
    places = new RowPlaces(items, estimate, before);
    span = places.follow(span, before);
    setState({ places, span });
  }
  // Before anything looks at where the rows are.
  useHoldAtCut(list, places, stickToEnd);
  // The rows around the view follow after the picture, which pays only for what it shows: however far somebody jumps,
  // and however many messages arrive at once. Until then those of the last picture stay.
  const settled = useDeferredValue(least ? state : null, null);
  const isSettled = settled === state;
  const rows = listRows(isSettled ? places.widen(span, least) : span);
  if (settled && !isSettled) {
    const { first, last } = settled.places.widen(settled.span, least);
    const mounted = new Set(settled.places.rows.slice(first, last + 1).map(({ id }) => id));
    rows.push(...items.flatMap(({ id }, row) => (mounted.has(id) ? [row] : [])));
  }

  const isNew = least > 0 && settled?.places.rows !== items;
  const latest = useRef({ places, span, isNew, onMove });
  useLayoutEffect(() => {
    latest.current = { places, span, isNew, onMove };
  });

  const cutRow = useRef<CutRow>(undefined);
  /** Rows of another height than when they were measured, as far as anybody knows. */
  const [changedRows] = useState(() => new Set<Element>());
  /** Mounts the rows around the view. Answers whether there was none in it before. */
  const look = useCallback(() => {
    const scroller = scrollerOf(list.current!);
    const view = scroller.getBoundingClientRect();
    if (view.height === 0) return false;
    if (cutRow.current) holdBelow(cutRow.current, scroller);
    cutRow.current = findCutRow(list.current!.children, view.top);
    const { places, span, isNew, onMove } = latest.current;
    for (const row of changedRows) places.measure(Number(row.ariaPosInSet) - 1, row.getBoundingClientRect().height);
    changedRows.clear();
    const { top, bottom } = list.current!.getBoundingClientRect();
    const hidden = { above: view.top - top, below: bottom - view.bottom };
    const around = isNew ? 0 : view.height;
    const next = places.span(hidden.above - around, hidden.above + view.height + around);
    const isCovered = span.first <= next.first && next.last <= span.last;
    // To let go of each row as it leaves would draw the list again each time.
    const isLong = !isNew && span.last - span.first > 2 * (next.last - next.first);
    if (!isCovered || isLong) setState({ places, span: next });
    onMove?.(hidden);
    return places.rowAt(hidden.above) > span.last || places.rowAt(hidden.above + view.height) < span.first;
  }, [list, changedRows]);

  const frame = useRef(0);
  const [sizes] = useState(
    () =>
      new ResizeObserver(entries => {
        for (const { target } of entries) if (target.ariaPosInSet) changedRows.add(target);
        if (cutRow.current) holdBelow(cutRow.current, scrollerOf(list.current!));
        // Mounting rows while sizes are reported would make the browser complain of a loop.
        cancelAnimationFrame(frame.current);
        frame.current = requestAnimationFrame(() => flushSync(look));
      }),
  );
  const watch = useCallback(
    (row: Element | null) => {
      if (!row) return;
      changedRows.add(row);
      sizes.observe(row);
      return () => {
        changedRows.delete(row);
        sizes.unobserve(row);
      };
    },
    [changedRows, sizes],
  );

  useLayoutEffect(() => {
    const scroller = scrollerOf(list.current!);
    const followScroll = () => {
      // Without flushSync the rows would come a frame late.
      if (flushSync(look)) renewAnchor(scroller);
    };
    scroller.addEventListener('scroll', followScroll, { passive: true });
    sizes.observe(scroller);
    return () => {
      scroller.removeEventListener('scroll', followScroll);
      sizes.unobserve(scroller);
      cancelAnimationFrame(frame.current);
    };
  }, [list, look, sizes]);

  // A changed item may have made its row higher, and sizes are reported only after the rows in view were chosen.
  const [drawnItems] = useState(() => new WeakMap<Element, unknown>());
  useLayoutEffect(() => {
    for (const row of list.current!.children) {
      const item = items[Number(row.ariaPosInSet) - 1];
      if (item && drawnItems.get(row) !== item) changedRows.add(row);
      drawnItems.set(row, item);
    }
  }, [list, items, changedRows, drawnItems]);

  // New rows are seldom as high as expected, so that still others may be needed.
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs after each change of the mounted rows
  useLayoutEffect(() => void look(), [look, state]);

  return {
    places,
    /** Those to mount. */
    rows,
    watch,
    /** For who scrolled by script and can't wait for the rows around the new place. */
    lookNow: () => flushSync(look),
  };
}
