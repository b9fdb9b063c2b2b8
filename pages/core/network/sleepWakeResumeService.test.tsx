import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { NetworkStatusSnapshot } from './networkStatusService.ts';
import { createSleepWakeResumeService } from './sleepWakeResumeService.ts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  delete window.zuvanDesktop;
});

test('folds the signals of one return into two checks', async () => {
  let resume = () => {};
  const leaveHost = vi.fn();
  window.zuvanDesktop = {
    power: {
      onResume(listener) {
        resume = () => listener({ timestamp: '' });
        return leaveHost;
      },
    },
  };
  const snapshot = { realtime: 'unknown' } as NetworkStatusSnapshot;
  const network = {
    start: vi.fn(),
    checkBackendHealth: vi.fn(async () => snapshot),
    getSnapshot: vi.fn(() => snapshot),
  };
  const service = createSleepWakeResumeService(network);
  const reasons: string[] = [];
  service.onResume(event => reasons.push(event.reason));
  const stop = service.start();
  service.start()();

  window.dispatchEvent(new Event('focus'));
  document.dispatchEvent(new Event('visibilitychange'));
  resume();
  await vi.advanceTimersByTimeAsync(2_499);
  expect(reasons).toEqual(['window_focus']);
  await vi.advanceTimersByTimeAsync(1);
  expect(reasons).toEqual(['window_focus', 'native_resume']);

  network.getSnapshot.mockReturnValue({ ...snapshot, realtime: 'healthy' });
  await vi.advanceTimersByTimeAsync(5_000);
  window.dispatchEvent(new Event('focus'));
  expect(network.checkBackendHealth).toHaveBeenCalledTimes(2);

  // The computer has asked somebody what time it is.
  vi.setSystemTime(Date.now() - 3_600_000);
  window.dispatchEvent(new Event('online'));
  expect(network.checkBackendHealth).toHaveBeenCalledTimes(3);
  stop();
  await vi.advanceTimersByTimeAsync(5_000);
  window.dispatchEvent(new Event('focus'));
  expect(network.checkBackendHealth).toHaveBeenCalledTimes(3);
  expect(leaveHost).toHaveBeenCalled();
});
