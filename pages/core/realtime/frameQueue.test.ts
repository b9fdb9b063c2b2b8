import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createFrameQueue } from './frameQueue.ts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('hands on the first at once, a burst together, and nothing any more once it is stopped', () => {
  const handle = vi.fn();
  const queue = createFrameQueue<number>(handle);
  [1, 2, 3].forEach(queue.add);
  vi.advanceTimersByTime(20);
  expect(handle.mock.calls).toEqual([[[1]], [[2, 3]]]);
  vi.advanceTimersByTime(20);
  queue.stop();
  queue.add(4);
  vi.advanceTimersByTime(20);
  expect(handle).toHaveBeenCalledTimes(2);
});
