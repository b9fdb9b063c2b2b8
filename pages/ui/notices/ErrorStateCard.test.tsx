import { render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { networkStatusService } from '#core/network/networkStatusService.ts';
import { ErrorStateCard } from './ErrorStateCard.tsx';

afterEach(() => vi.restoreAllMocks());

test.each([
  { state: 'error', network: 'online', role: 'alert', line: false, enabled: true },
  { state: 'error', network: 'offline', role: 'status', line: true, enabled: false },
  { state: 'error', network: 'backend_unreachable', role: 'alert', line: false, enabled: true },
  { state: 'empty', network: 'offline', role: 'status', line: false, enabled: true },
  { state: 'offline', network: 'online', role: 'status', line: false, enabled: false },
] as const)('$state while the network is $network', ({ state, network, role, line, enabled }) => {
  vi.spyOn(networkStatusService, 'getSnapshot').mockReturnValue({
    ...networkStatusService.getSnapshot(),
    state: network,
    product: network === 'online' ? 'ONLINE' : 'OFFLINE',
  });
  render(<ErrorStateCard title="Could not load" state={state} retryLabel="Retry" onRetry={() => {}} />);
  expect(screen.getByRole(role).textContent?.includes('You are offline.')).toBe(line);
  expect(screen.getByRole<HTMLButtonElement>('button').disabled).toBe(!enabled);
});
