import { useStoreValue } from '../state/useStoreValue.ts';
import { type NetworkStatusSnapshot, networkStatusService } from './networkStatusService.ts';

export type AppConnectivity = 'online' | 'reconnecting' | 'offline';

export const useAppConnectivity = (): AppConnectivity => useStoreValue(networkStatusService, toConnectivity);

/** A backend that is slow to answer is still there to be asked: only without a network is it no use to try. */
export function toConnectivity({ state }: NetworkStatusSnapshot): AppConnectivity {
  if (state === 'offline') return 'offline';
  return state === 'checking' || state === 'backend_unreachable' ? 'reconnecting' : 'online';
}
