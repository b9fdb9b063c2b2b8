import { type RefObject, useEffect, useLayoutEffect, useRef } from 'react';
import { arrowStop } from '#ui/layout/oneTabStop.ts';

interface Held {
  target: HTMLElement;
  row: HTMLElement;
  place: number;
}

/** When something goes that had the focus, its row takes it, and when the row goes as well, the one in its place. */
export function useFocusHeir(column: RefObject<HTMLElement | null>) {
  const last = useRef<Held>(undefined);
  useEffect(() => {
    const root = column.current!;
    const remember = ({ target }: { target: EventTarget | null }) => {
      const row = (target as HTMLElement).closest<HTMLElement>(arrowStop);
      const place = row ? [...root.querySelectorAll(arrowStop)].indexOf(row) : -1;
      last.current = row ? { target: target as HTMLElement, row, place } : undefined;
    };
    root.addEventListener('focusin', remember);
    return () => root.removeEventListener('focusin', remember);
  }, [column]);
  useLayoutEffect(() => {
    const held = last.current;
    if (!held || held.target.isConnected) return;
    last.current = undefined;
    // Whoever has gone on elsewhere is left alone.
    if (!document.activeElement?.contains(column.current)) return;
    const rows = [...column.current!.querySelectorAll<HTMLElement>(arrowStop)];
    const heir = held.row.isConnected ? held.row : rows[Math.min(held.place, rows.length - 1)];
    if (!heir) return;
    // A row that has only just come can't take it otherwise.
    heir.tabIndex = 0;
    heir.focus();
  });
}
