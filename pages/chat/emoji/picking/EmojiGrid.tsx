/*
 * Draws the found emojis as a grid and mounts them in portions as people scroll or move the focus.
 * The full height is reserved from the start, so the scroll bar fits the whole list: 1000 emojis
 * make 125 rows and 4750 pixels. Keys and clicks are handled on the grid itself, which finds the
 * emoji by its place among the children.
 */
import { type KeyboardEvent, memo, type RefObject, useEffect, useState } from 'react';
import { flushSync } from 'react-dom';
import { useOneTabStop } from '#ui/layout/oneTabStop.ts';
import { scrollerOf } from '#ui/layout/ScrollArea.tsx';
import { EmojiGlyph } from '../EmojiGlyph.tsx';
import type { OfferedEmoji } from './emojiOffer.ts';
import './EmojiGrid.css';

/**
 * Scrolling, the reserved height and the arrow keys all count on eight emojis in a row of 38
 * pixels, so the styles have to agree.
 */
const columns = 8;
const rowHeight = 38;
/** Somewhat more than is seen at once. */
const first = 12 * columns;

const Cell = memo(({ emoji, label }: OfferedEmoji) => (
  <button type="button" role="option" aria-selected={false} aria-label={label} data-tooltip={label} data-arrow-stop>
    <EmojiGlyph emoji={emoji} />
  </button>
));

interface EmojiGridProps {
  ref: RefObject<HTMLDivElement | null>;
  label: string;
  emojis: readonly OfferedEmoji[];
  onChoose: (emoji: OfferedEmoji) => void;
}

/** A search may find more than a thousand emojis: they are mounted as far as people have scrolled. */
export const EmojiGrid = memo(function EmojiGrid({ ref, label, emojis, onChoose }: EmojiGridProps) {
  // The count is kept with the list it was made for. When another list comes in, the same render
  // falls back to the first 96.
  const [seen, setSeen] = useState({ emojis, count: first });
  const mounted = emojis.slice(0, seen.emojis === emojis ? seen.count : first);
  useOneTabStop(ref);

  useEffect(() => {
    const scroller = scrollerOf(ref.current!);
    scroller.scrollTop = 0;
    function mountMore() {
      // Reaches one visible height beyond what is seen. Scrolled by 380 in a window of 304 pixels,
      // (380 + 608) / 38 gives 26 rows, or 208 emojis.
      const count = Math.ceil((scroller.scrollTop + 2 * scroller.clientHeight) / rowHeight) * columns;
      // Returning the old state when enough is mounted spares a render and keeps emojis mounted
      // when people scroll back up.
      setSeen(seen => (seen.emojis === emojis && seen.count >= count ? seen : { emojis, count }));
    }
    scroller.addEventListener('scroll', mountMore, { passive: true });
    return () => scroller.removeEventListener('scroll', mountMore);
  }, [ref, emojis]);

  const placeOf = (element: EventTarget) =>
    Array.from(ref.current!.children).indexOf((element as Element).closest('[role="option"]')!);

  function moveFocus(event: KeyboardEvent) {
    const from = placeOf(event.target);
    const last = emojis.length - 1;
    const steps: Record<string, number> = {
      ArrowRight: from + 1,
      ArrowLeft: from - 1,
      ArrowDown: from + columns,
      ArrowUp: from - columns,
      Home: 0,
      End: last,
    };
    const wanted = steps[event.key];
    if (wanted === undefined) return;
    event.preventDefault();
    const to = Math.max(0, Math.min(wanted, last));
    // The target must be in the page before it can take the focus, so this render cannot wait. End
    // in a list of 1000 asks for 999 + 96, and slice stops at the last.
    if (to >= mounted.length) flushSync(() => setSeen({ emojis, count: to + first }));
    (ref.current!.children[to] as HTMLElement).focus();
  }

  return (
    <div
      ref={ref}
      className="chat-emoji-grid"
      role="listbox"
      aria-label={label}
      tabIndex={-1}
      style={{ minHeight: Math.ceil(emojis.length / columns) * rowHeight }}
      onKeyDown={moveFocus}
      onClick={({ target }) => {
        // A click between the emojis gives place -1, hence no emoji, and is ignored.
        const emoji = emojis[placeOf(target)];
        if (emoji) onChoose(emoji);
      }}
    >
      {mounted.map(({ emoji, label }) => (
        <Cell key={emoji} emoji={emoji} label={label} />
      ))}
    </div>
  );
});
