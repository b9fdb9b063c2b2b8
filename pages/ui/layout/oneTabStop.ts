import { type KeyboardEvent, type RefObject, useEffect } from 'react';

/** What the arrow keys move between. A column of them is one stop for the Tab key. */
export const arrowStop = '[data-arrow-stop]';

const controls = 'a[href], button, input, select, textarea, [tabindex]';

/**
 * Lets the Tab key stop only at the entry that has the focus, else at the current one, else at the first, or at the
 * last of a conversation. From there it goes on to what lies in that entry.
 */
export function useOneTabStop(column: RefObject<HTMLElement | null>, beginsAtEnd = false) {
  useEffect(() => {
    const root = column.current!;
    let chosen: Element | undefined;
    /** A long column has thousands of controls: only what is new in it is looked through, and what gives way. */
    const settle = (added: readonly Element[]) => {
      const stops = root.querySelectorAll(arrowStop);
      const focused = document.activeElement?.closest(arrowStop) ?? null;
      const before = chosen;
      chosen =
        (root.contains(focused) && focused) ||
        (root.querySelector(`${arrowStop}[aria-current]`) ?? stops[beginsAtEnd ? stops.length - 1 : 0]);
      const renewed = added.flatMap(element => element.closest(arrowStop) ?? [...element.querySelectorAll(arrowStop)]);
      for (const stop of new Set([before, chosen, ...renewed])) {
        if (!stop) continue;
        const tabIndex = stop === chosen ? 0 : -1;
        for (const element of [stop, ...stop.querySelectorAll(controls)]) (element as HTMLElement).tabIndex = tabIndex;
      }
    };
    const follow = () => settle([]);
    settle([root]);
    root.addEventListener('focusin', follow);
    const observer = new MutationObserver(records =>
      settle(records.flatMap(({ addedNodes }) => [...addedNodes].filter(node => node instanceof Element))),
    );
    observer.observe(root, { childList: true, subtree: true, attributeFilter: ['aria-current'] });
    return () => {
      root.removeEventListener('focusin', follow);
      observer.disconnect();
    };
  }, [column, beginsAtEnd]);
}

const steps: Record<string, number> = {
  ArrowUp: -1,
  ArrowDown: 1,
  Home: Number.NEGATIVE_INFINITY,
  End: Number.POSITIVE_INFINITY,
};

/** How far a key goes in a column; nothing when it means something else. */
export function arrowStep(event: { key: string; altKey: boolean; ctrlKey: boolean; metaKey: boolean }) {
  return event.altKey || event.ctrlKey || event.metaKey ? undefined : steps[event.key];
}

/** Moves the focus between the stops of the column that hears the key, unless a list inside it has done so. */
export function moveBetweenStops(event: KeyboardEvent) {
  const step = arrowStep(event);
  const stops = Array.from(event.currentTarget.querySelectorAll<HTMLElement>(arrowStop));
  const from = stops.indexOf(event.target as HTMLElement);
  if (!step || from < 0 || event.defaultPrevented) return;
  event.preventDefault();
  stops[Math.max(0, Math.min(from + step, stops.length - 1))]!.focus();
}
