import { useEffect, useRef } from 'react';

/** Reads something again whenever what it depends on has become another. The first reading needs no help. */
export function useReloadAfter(cause: unknown, reload: () => void): void {
  const last = useRef(cause);
  useEffect(() => {
    if (Object.is(last.current, cause)) return;
    last.current = cause;
    reload();
  }, [cause, reload]);
}
