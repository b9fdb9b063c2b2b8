import { useStoreValue } from '../state/useStoreValue.ts';
import { networkStatusService } from './networkStatusService.ts';
import { useAppConnectivity } from './useAppConnectivity.ts';

/**
 * How much of the backend can be reached: nothing, its answers, or its live news too. A short outage lies between two
 * checks, and only the live connection notices it.
 */
export function useReach(): 0 | 1 | 2 {
  const isOnline = useAppConnectivity() === 'online';
  const isLive = useStoreValue(networkStatusService, ({ realtime }) => realtime === 'healthy');
  if (!isOnline) return 0;
  return isLive ? 2 : 1;
}
