import { useStoreValue } from '../state/useStoreValue.ts';
import { networkStatusService } from './networkStatusService.ts';
import { useAppConnectivity } from './useAppConnectivity.ts';

/**
 * How much of the backend can be reached; zero is nothing. Its live news and its further services count as well: a short
 * outage lies between two checks, and only the live connection notices it.
 */
export function useReach(): number {
  const isOnline = useAppConnectivity() === 'online';
  const more = useStoreValue(
    networkStatusService,
    ({ realtime, product }) => Number(realtime === 'healthy') + Number(product === 'ONLINE'),
  );
  return isOnline ? 1 + more : 0;
}
