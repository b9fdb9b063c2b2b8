import { render, screen, within } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { networkStatusService } from '#core/network/networkStatusService.ts';
import { ErrorStateCard } from './ErrorStateCard.tsx';

afterEach(() => vi.restoreAllMocks());

test.each([
  { state: 'error', network: 'online', role: 'alert', says: 'Could not load', retries: true },
  { state: 'error', network: 'offline', role: 'status', says: 'You’re offline', retries: false },
  {
    state: 'error',
    network: 'backend_unreachable',
    role: 'alert',
    says: 'Could not load',
    retries: true,
  },
  { state: 'empty', network: 'offline', role: 'status', says: 'Could not load', retries: true },
  { state: 'offline', network: 'online', role: 'status', says: 'You’re offline', retries: false },
] as const)('$state while the network is $network', ({ state, network, role, says, retries }) => {
  vi.spyOn(networkStatusService, 'getSnapshot').mockReturnValue({
    ...networkStatusService.getSnapshot(),
    state: network,
    product: network === 'online' ? 'ONLINE' : 'OFFLINE',
  });
  render(<ErrorStateCard title="Could not load" state={state} retryLabel="Retry" onRetry={() => {}} />);
  within(screen.getByRole(role)).getByText(says);
  expect(screen.queryAllByRole('button')).toHaveLength(Number(retries));
});
