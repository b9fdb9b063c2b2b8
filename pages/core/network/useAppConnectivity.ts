import { useStoreValue } from '../state/useStoreValue.ts';
import { type NetworkStatusSnapshot, networkStatusService } from './networkStatusService.ts';

export type AppConnectivity = 'online' | 'reconnecting' | 'offline';

export const useAppConnectivity = (): AppConnectivity => useStoreValue(networkStatusService, toConnectivity);

function toConnectivity({ state, product }: NetworkStatusSnapshot): AppConnectivity {
  if (state === 'checking') return 'reconnecting';
  return product === 'OFFLINE' ? 'offline' : 'online';
}
