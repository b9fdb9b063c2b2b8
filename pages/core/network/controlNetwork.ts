import { act } from '@testing-library/react';
import { vi } from 'vitest';
import { createStore } from '../state/store.ts';
import { networkStatusService } from './networkStatusService.ts';

type Status = ReturnType<typeof networkStatusService.getSnapshot>;

/** For tests: what the page believes of its connection until the answer says otherwise. */
export function controlNetwork(state: Status['state'] = 'online') {
  const status = createStore<Status>({ ...networkStatusService.getSnapshot(), state, realtime: 'unknown' });
  vi.spyOn(networkStatusService, 'getSnapshot').mockImplementation(status.getSnapshot);
  vi.spyOn(networkStatusService, 'subscribe').mockImplementation(status.subscribe);
  return (change: Partial<Status>) => act(() => status.update(last => ({ ...last, ...change })));
}
