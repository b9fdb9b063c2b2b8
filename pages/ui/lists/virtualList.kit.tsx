/*
 * Puts a virtual list of 100,000 lines through what is hard for it: rows added at either end, rows
 * taken away, rows that grow, and far jumps. The component owns the items and gives the list a new
 * array for each change, while the jumps go through the list's handle and leave the items alone.
 */
import { useRef, useState } from 'react';
import type { KitSection } from '#ui/kit/kitSection.ts';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { VirtualList, type VirtualListHandle } from './VirtualList.tsx';
import './virtualList.kit.css';

interface Line {
  id: string;
  at: number;
  height: number;
}

/** Rows between 40 and 220 pixels high, unlike their estimate, the same ones each time. */
const lines = (from: number, to: number): Line[] =>
  Array.from({ length: to - from }, (_, i) => {
    const at = from + i;
    return { id: `line ${at}`, at, height: 40 + ((at * 7919) % 180) };
  });

const drawLine = ({ at, height }: Line) => (
  <p className="ui-kit-line" style={{ height }}>
    Line {at}
  </p>
);

function LongList() {
  const list = useRef<VirtualListHandle>(null);
  // Given as a function, so that the 100,000 lines are made once and not at each render.
  const [items, setItems] = useState(() => lines(0, 100_000));
  const [hasMore, setHasMore] = useState(false);
  const first = items[0]!.at;
  // Counts on from the last line, not from the length, which differs once older lines were put in
  // front. Both ends need at least one item.
  const next = items.at(-1)!.at + 1;
  /** By so much as when the pictures of a conversation arrive: the rows above the view outgrow it. */
  const grow = (step: number) =>
    setItems(items.map(item => (item.at % step === 0 ? { ...item, height: item.height + 400 } : item)));
  return (
    <>
      <div className="ui-kit-line-tools">
        <button type="button" onClick={() => setItems([...lines(first - 50, first), ...items])}>
          50 older
        </button>
        <button type="button" onClick={() => setItems([...items, ...lines(next, next + 1)])}>
          1 newer
        </button>
        <button type="button" onClick={() => setItems([...items, ...lines(next, next + 50)])}>
          50 newer
        </button>
        <button type="button" onClick={() => setItems(items.slice(0, -50))}>
          50 fewer
        </button>
        <button type="button" onClick={() => grow(2)}>
          Grow every second
        </button>
        <button type="button" onClick={() => list.current?.show('line 50000')}>
          Show 50000
        </button>
        <button type="button" onClick={() => list.current?.showEnd()}>
          Show the end
        </button>
        <label>
          <input type="checkbox" checked={hasMore} onChange={() => setHasMore(!hasMore)} /> more to load
        </label>
      </div>
      <div className="ui-kit-lines">
        <ScrollArea>
          <VirtualList ref={list} items={items} estimate={60} label="Lines" stickToEnd moreAfter={hasMore}>
            {drawLine}
          </VirtualList>
        </ScrollArea>
      </div>
    </>
  );
}

export const section: KitSection = { title: 'Long list', order: 620, wide: true, Sample: LongList };
