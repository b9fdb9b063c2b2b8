import { afterEach, expect, test, vi } from 'vitest';
import { type NetworkStatusSnapshot, networkStatusService } from '../network/networkStatusService.ts';
import { createStore } from '../state/store.ts';
import { bindAccountScope } from './bindAccountScope.ts';
import { settingsService } from './settingsService.ts';

afterEach(() => vi.restoreAllMocks());

test('what the account could not be told is tried again when the connection is back, and only then', () => {
  const network = createStore({ product: 'OFFLINE' } as NetworkStatusSnapshot);
  vi.spyOn(networkStatusService, 'subscribe').mockImplementation(network.subscribe);
  const hydrate = vi.spyOn(settingsService, 'hydrateAccountSettings').mockResolvedValue({} as never);
  const status = vi.spyOn(settingsService, 'getPersistenceStatus');
  const become = (product: NetworkStatusSnapshot['product'], account: 'failed' | 'saved') => {
    status.mockReturnValue({ account } as never);
    network.set({ product } as NetworkStatusSnapshot);
    return hydrate.mock.calls.length;
  };
  bindAccountScope('ada', 'first');
  expect([become('LIMITED', 'failed'), become('ONLINE', 'failed')]).toEqual([1, 2]);
  expect([become('OFFLINE', 'saved'), become('ONLINE', 'saved')]).toEqual([2, 2]);
  bindAccountScope(null, null);
  expect([become('OFFLINE', 'failed'), become('ONLINE', 'failed')]).toEqual([2, 2]);
});
