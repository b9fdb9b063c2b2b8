import { useEffect, useEffectEvent } from 'react';
import { useStoreValue } from '../state/useStoreValue.ts';
import { networkStatusService } from './networkStatusService.ts';
import { useAppConnectivity } from './useAppConnectivity.ts';

/**
 * Calls `retry` each time that the backend seems to be back. What it does is for the caller to judge: most have nothing
 * that failed. A short outage lies between two checks of the backend, and only the live connection notices it.
 */
export function useRetryWhenBack(retry: () => void): void {
  const isOnline = useAppConnectivity() === 'online';
  const isLive = useStoreValue(networkStatusService, ({ realtime }) => realtime === 'healthy');
  const reach = isOnline && (isLive ? 'whole' : 'partial');
  const retryLatest = useEffectEvent(retry);
  useEffect(() => {
    if (reach) retryLatest();
  }, [reach]);
}
