import { act, render, renderHook } from '@testing-library/react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { createStore } from '../state/store.ts';
import { controlNetwork } from './controlNetwork.ts';
import { networkStatusService } from './networkStatusService.ts';
import { UntilBack } from './UntilBack.ts';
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

test('what fails only after the connection is back is tried again, and nothing when it gets worse', () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const change = controlNetwork('backend_unreachable');
  const [retry, onBack] = [vi.fn(), vi.fn()];
  renderHook(() => useRetryWhenBack(retry));
  change({ state: 'online', product: 'ONLINE' });
  render(<UntilBack onBack={onBack}>{null}</UntilBack>);
  change({ product: 'LIMITED' });
  expect([retry, onBack].map(({ mock }) => mock.calls.length)).toEqual([1, 0]);
  vi.advanceTimersByTime(16_000);
  expect([retry, onBack].map(({ mock }) => mock.calls.length)).toEqual([2, 1]);
});
