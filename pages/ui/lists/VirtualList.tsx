import {
  type ComponentProps,
  type FocusEvent,
  type KeyboardEvent,
  memo,
  type ReactNode,
  type Ref,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { flushSync } from 'react-dom';
import { arrowStep, arrowStop, useOneTabStop } from '#ui/layout/oneTabStop.ts';
import { scrollerOf } from '#ui/layout/ScrollArea.tsx';
import { scrollBehavior } from '#ui/layout/scrollBehavior.ts';
import { useFollowEnd } from './window/useFollowEnd.ts';
import { type HiddenParts, useRowWindow } from './window/useRowWindow.ts';
import './VirtualList.css';

export interface VirtualListHandle {
  /** Brings a row to the middle of the view and marks it for a moment. False when the list hasn't got it. */
  show(id: string): boolean;
  showEnd(): void;
}

interface VirtualListProps<Item> extends Omit<ComponentProps<'ul'>, 'children' | 'ref'> {
  items: readonly Item[];
  /** Draws one row; again only when its item or this function changed. */
  children: (item: Item) => ReactNode;
  /** A likely row height in pixels, until the row was seen. */
  estimate: number;
  label: string;
  /**
   * For conversations: the list lies at the foot of its area, opens at its end and takes along the reader who is
   * there. It has to be a direct child of its `ScrollArea`.
   */
  stickToEnd?: boolean;
  /** So near to the end, in pixels, a reader still follows what comes there. */
  nearEnd?: number;
  /** More rows are to be loaded after the last one: their coming leaves the reader where he is. */
  moreAfter?: boolean;
  /** Stays mounted wherever the reader goes: a row that is edited, plays or has its menu open. */
  keepId?: string | undefined;
  /**
   * At least so many rows are mounted, for rows that are costly to draw or to lose. Those in view come first, the others
   * after the picture.
   */
  least?: number;
  /** Hears after each movement how much of the list is out of view. */
  onMove?: (hidden: HiddenParts) => void;
  ref?: Ref<VirtualListHandle>;
}

interface RowProps<Item> {
  item: Item;
  draw: (item: Item) => ReactNode;
}
const Row = memo(({ item, draw }) => draw(item)) as <Item>(row: RowProps<Item>) => ReactNode;

interface PlaceProps<Item> extends RowProps<Item> {
  /** The height of the rows that are missing before it. */
  gap: number;
  watch: (row: Element | null) => (() => void) | undefined;
  position: number;
  count: number;
}
/** Apart from its row, which needn't be drawn again where only others came before it. */
const Place = memo(({ gap, watch, position, count, ...row }) => (
  <>
    {gap > 0 && <li className="ui-virtual-gap" style={{ height: gap }} aria-hidden="true" />}
    <li ref={watch} className="ui-virtual-row" aria-posinset={position} aria-setsize={count}>
      <Row {...row} />
    </li>
  </>
)) as <Item>(place: PlaceProps<Item>) => ReactNode;

/**
 * A list of any length in a `ScrollArea`, of which only the rows around the view exist. They lie in the normal flow,
 * between gaps that stand for the others, so that the browser's scroll anchoring holds the reader's place while rows
 * come, go and grow.
 */
export function VirtualList<Item extends { readonly id: string }>({
  items,
  children: draw,
  estimate,
  label,
  stickToEnd = false,
  nearEnd = 100,
  moreAfter = false,
  keepId,
  least = 0,
  onMove,
  ref,
  className = '',
  ...rest
}: VirtualListProps<Item>) {
  const list = useRef<HTMLUListElement>(null);
  const [focusedId, setFocusedId] = useState<string>();
  const [shownId, setShownId] = useState<string>();
  const shownAt = useRef(0);
  useLayoutEffect(() => {
    shownAt.current = performance.now();
  }, []);
  useOneTabStop(list, stickToEnd);
  const { isAtEnd } = useFollowEnd(list, items, { stickToEnd, nearEnd, moreAfter });
  const { places, rows, watch, lookNow } = useRowWindow(list, items, { estimate, stickToEnd, least, onMove });

  for (const id of [focusedId, shownId, keepId]) {
    const row = id === undefined ? -1 : items.findIndex(item => item.id === id);
    if (row >= 0) rows.push(row);
  }
  const elementOf = (row: number) => list.current?.querySelector<HTMLElement>(`:scope > [aria-posinset="${row + 1}"]`);

  useImperativeHandle(ref, () => ({
    show(id) {
      const row = items.findIndex(item => item.id === id);
      // Later, since effects call this too, and while they run nothing can be mounted.
      if (row >= 0) queueMicrotask(() => bringToMiddle(row));
      return row >= 0;
    },
    showEnd() {
      if (isAtEnd()) return;
      const scroller = scrollerOf(list.current!);
      const way = list.current!.getBoundingClientRect().bottom - scroller.getBoundingClientRect().bottom;
      const isFar = way > 2 * scroller.clientHeight;
      const top = stickToEnd ? 0 : scroller.scrollHeight;
      scroller.scrollTo({ top, behavior: isFar ? 'instant' : scrollBehavior() });
      // The browser tells of the movement with the next picture only.
      if (isFar) queueMicrotask(lookNow);
    },
  }));

  function bringToMiddle(row: number) {
    // Alone in the gap, but at its exact place; the browser holds it there when the others come.
    flushSync(() => setShownId(items[row]!.id));
    const element = elementOf(row);
    if (!element) return;
    const isSettled = performance.now() - shownAt.current > settlingMs;
    element.scrollIntoView({ block: 'center', behavior: isSettled ? scrollBehavior(element) : 'instant' });
    lookNow();
    element.animate({ background: ['var(--accent-soft)', 'transparent'] }, { duration: 1800, easing: 'ease-in' });
  }

  function moveFocus(event: KeyboardEvent) {
    const step = arrowStep(event);
    const target = event.target as Element;
    // Who comes back from what follows the list arrives at the last button or link of its last row.
    if (!step || event.defaultPrevented || !target.matches(`${arrowStop}, ${arrowStop} :is(button, a)`)) return;
    const from = rowOf(target);
    const last = items.length - 1;
    const onward = Number.isFinite(step) ? step : -Math.sign(step);
    for (let row = Math.max(0, Math.min(from + step, last)); row !== from && items[row]; row += onward) {
      event.preventDefault();
      flushSync(() => setFocusedId(items[row]!.id));
      const stop = elementOf(row)?.querySelector<HTMLElement>(arrowStop);
      // A row may have nothing to stop at, a heading for example.
      if (!stop) continue;
      // A row that has only just come up can't be focused yet.
      stop.tabIndex = 0;
      stop.focus({ preventScroll: true });
      stop.scrollIntoView({ block: 'nearest' });
      return;
    }
  }

  function keepFocused({ target }: FocusEvent) {
    setFocusedId(items[rowOf(target)]?.id);
  }
  function letGo({ relatedTarget }: FocusEvent) {
    if (!list.current!.contains(relatedTarget)) setFocusedId(undefined);
  }

  const drawn = places.withGaps(rows);
  const end = places.top(items.length) - places.top((drawn.at(-1)?.row ?? -1) + 1);
  return (
    <ul
      {...rest}
      ref={list}
      aria-label={label}
      className={`ui-virtual-list ${className}`}
      onKeyDown={moveFocus}
      onFocus={keepFocused}
      onBlur={letGo}
    >
      {drawn.map(({ row, gap }) => (
        <Place
          key={items[row]!.id}
          item={items[row]!}
          draw={draw}
          gap={gap}
          watch={watch}
          position={row + 1}
          count={stickToEnd ? -1 : items.length}
        />
      ))}
      {end > 0 && <li className="ui-virtual-gap" style={{ height: end }} aria-hidden="true" />}
    </ul>
  );
}

/** A list that has just come up still grows, and the browser gives up a smooth movement then. */
const settlingMs = 1000;

const rowOf = (element: Element) => Number(element.closest('[aria-posinset]')?.ariaPosInSet) - 1;
