import { useLayoutEffect, useRef } from 'react';

/** A field loses the focus while it is disabled. This gives it back, unless it is elsewhere by then. */
export function useKeptFocus(isLocked: boolean): void {
  const last = useRef<Element | null>(null);
  useLayoutEffect(() => {
    if (isLocked) last.current = document.activeElement;
    else if (document.activeElement === document.body && last.current instanceof HTMLElement) last.current.focus();
  }, [isLocked]);
}
