import { EventEmitter } from 'node:events';
import { powerSaveBlocker, type WebContents } from 'electron';
import { afterEach, expect, test, vi } from 'vitest';
import { createMediaPowerLease } from './mediaPowerLease.ts';

afterEach(() => vi.restoreAllMocks());

function openPage() {
  let isThrottled = true;
  const page = Object.assign(new EventEmitter(), {
    isDestroyed: () => false,
    getBackgroundThrottling: () => isThrottled,
    setBackgroundThrottling: vi.fn((throttled: boolean) => {
      isThrottled = throttled;
    }),
  });
  return page as typeof page & WebContents;
}

const refuse = () => {
  throw new Error('The system says no');
};

test('what the system refuses is tried again at the next change', () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const start = vi.spyOn(powerSaveBlocker, 'start');
  const isAwake = () => start.mock.results.some(({ value }) => powerSaveBlocker.isStarted(value));
  const lease = createMediaPowerLease();
  const [first, second] = [openPage(), openPage()];
  lease.setActive(first, true);
  lease.setActive(second, true);
  lease.setActive(second, false);
  expect([isAwake(), first.getBackgroundThrottling(), second.getBackgroundThrottling()]).toEqual([true, false, true]);

  first.setBackgroundThrottling.mockImplementationOnce(refuse);
  vi.spyOn(powerSaveBlocker, 'stop').mockImplementationOnce(refuse);
  lease.setActive(first, false);
  expect([isAwake(), first.getBackgroundThrottling()]).toEqual([true, false]);
  lease.setActive(second, false);
  expect([isAwake(), first.getBackgroundThrottling()]).toEqual([false, true]);
  expect([first, second].flatMap(page => page.eventNames())).toEqual([]);
});
