import { useCallback, useRef, useState } from 'react';

/** Changes run one after the other, so that two quick presses on "up" move something by two places. */
export function useChangeQueue() {
  const [waiting, setWaiting] = useState(0);
  const last = useRef<Promise<unknown>>(Promise.resolve());
  const run = useCallback((change: () => Promise<unknown>) => {
    setWaiting(count => count + 1);
    last.current = last.current.then(change).finally(() => setWaiting(count => count - 1));
  }, []);
  return { isBusy: waiting > 0, run };
}
