import { useEffect, useEffectEvent } from 'react';
import { useReach } from './useReach.ts';

/**
 * Calls `retry` each time that the backend seems to be back. What it does is for the caller to judge: most have nothing
 * that failed.
 */
export function useRetryWhenBack(retry: () => void): void {
  const reach = useReach();
  const retryLatest = useEffectEvent(retry);
  useEffect(() => {
    if (reach) retryLatest();
  }, [reach]);
}
