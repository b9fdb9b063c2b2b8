import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { createStore } from '../state/store.ts';
import { networkStatusService } from './networkStatusService.ts';
import { useRetryWhenBack } from './useRetryWhenBack.ts';

test.each([
  ['nobody could be reached', { state: 'backend_unreachable', product: 'OFFLINE' }],
  ['only a part of the answers came', { state: 'degraded', product: 'LIMITED' }],
] as const)('what failed while %s is tried again afterwards', (_, trouble) => {
  const fine = {
    ...networkStatusService.getSnapshot(),
    realtime: 'healthy',
    state: 'online',
    product: 'ONLINE',
  } as const;
  const status = createStore<ReturnType<typeof networkStatusService.getSnapshot>>({ ...fine, ...trouble });
  vi.spyOn(networkStatusService, 'getSnapshot').mockImplementation(status.getSnapshot);
  vi.spyOn(networkStatusService, 'subscribe').mockImplementation(status.subscribe);
  const retry = vi.fn();
  renderHook(() => useRetryWhenBack(retry));
  retry.mockClear();
  act(() => status.set(fine));
  expect(retry).toHaveBeenCalledTimes(1);
});
