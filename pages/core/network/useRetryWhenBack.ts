import { useEffect, useEffectEvent, useRef } from 'react';
import { useReach } from './useReach.ts';

/** What was asked before the connection came back, and never reached anybody, has failed by then. */
const aftermath = 16_000;

/**
 * Calls `retry` each time that the backend seems to be back, and once more a little later. What it does is for the caller
 * to judge: most have nothing that failed.
 */
export function useRetryWhenBack(retry: () => void): void {
  const reach = useReach();
  const before = useRef(reach);
  const retryLatest = useEffectEvent(retry);
  useEffect(() => {
    const isBack = reach > before.current;
    before.current = reach;
    if (reach) retryLatest();
    if (!isBack) return undefined;
    const timer = setTimeout(() => retryLatest(), aftermath);
    return () => clearTimeout(timer);
  }, [reach]);
}
