import { useEffect, useEffectEvent } from 'react';
import { onReturn, readReach } from './onReturn.ts';

/**
 * Calls `retry` each time that the connection is back, and at first unless nothing can be reached. What it does is for the
 * caller to judge: most have nothing that failed.
 */
export function useRetryWhenBack(retry: () => void): void {
  const retryLatest = useEffectEvent(retry);
  useEffect(() => {
    if (readReach()) retryLatest();
    return onReturn(() => retryLatest());
  }, []);
}
