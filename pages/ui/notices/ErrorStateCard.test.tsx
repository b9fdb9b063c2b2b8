import { render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { networkStatusService } from '#core/network/networkStatusService.ts';
import { ErrorStateCard } from './ErrorStateCard.tsx';

afterEach(() => vi.restoreAllMocks());

test.each([
  { state: 'error', isOffline: false, role: 'alert', line: false, enabled: true },
  { state: 'error', isOffline: true, role: 'status', line: true, enabled: false },
  { state: 'empty', isOffline: true, role: 'status', line: false, enabled: true },
  { state: 'offline', isOffline: false, role: 'status', line: false, enabled: false },
] as const)('$state while offline is $isOffline', ({ state, isOffline, role, line, enabled }) => {
  vi.spyOn(networkStatusService, 'getSnapshot').mockReturnValue({
    ...networkStatusService.getSnapshot(),
    state: isOffline ? 'offline' : 'online',
    product: isOffline ? 'OFFLINE' : 'ONLINE',
  });
  render(<ErrorStateCard title="Could not load" state={state} retryLabel="Retry" onRetry={() => {}} />);
  expect(screen.getByRole(role).textContent?.includes('You are offline.')).toBe(line);
  expect(screen.getByRole<HTMLButtonElement>('button').disabled).toBe(!enabled);
});
