import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { askAfterVisits } from './askAfterVisits.ts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test.each([
  { members: 20, most: 11 },
  { members: 5_000, most: 1 },
])(
  '$members members who hear of visits without end ask at once, and then $most times in ten seconds',
  ({ members, most }) => {
    const ask = vi.fn();
    const { noteVisit, stop } = askAfterVisits(() => members, ask);
    noteVisit();
    vi.advanceTimersByTime(500);
    expect(ask).toHaveBeenCalledOnce();
    for (let turn = 0; turn < 1_000; turn++) {
      noteVisit();
      vi.advanceTimersByTime(10);
    }
    expect(ask.mock.calls.length).toBeLessThanOrEqual(most);
    stop();
    vi.advanceTimersByTime(60_000);
    expect(ask.mock.calls.length).toBeLessThanOrEqual(most);
  },
);
