import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { runAt } from './runAt.ts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const day = 86_400_000;

test.each([1, 24, 90])('what is due in %i days is done then, and only once', days => {
  const run = vi.fn();
  runAt(Date.now() + days * day, run);
  vi.advanceTimersByTime(days * day - 1);
  expect(run).not.toHaveBeenCalled();
  vi.advanceTimersByTime(100 * day);
  expect(run).toHaveBeenCalledOnce();
});

test('nothing is done after the waiting has ended, however long it had lasted', () => {
  const run = vi.fn();
  const stop = runAt(Date.now() + 90 * day, run);
  vi.advanceTimersByTime(60 * day);
  stop();
  vi.advanceTimersByTime(60 * day);
  expect(run).not.toHaveBeenCalled();
});

test('what was due while the computer slept is done within a minute after it has woken up', () => {
  const run = vi.fn();
  runAt(Date.now() + day, run);
  vi.setSystemTime(Date.now() + 2 * day);
  vi.advanceTimersByTime(60_001);
  expect(run).toHaveBeenCalledOnce();
});

test('a clock that is set back makes nobody wait longer', () => {
  const run = vi.fn();
  runAt(Date.now() + day, run);
  vi.setSystemTime(Date.now() - day);
  vi.advanceTimersByTime(day);
  expect(run).toHaveBeenCalledOnce();
});
