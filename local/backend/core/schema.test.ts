import { expect, onTestFinished, test, vi } from 'vitest';
import { currentTime } from './schema.ts';

test('times keep their order within a moment, and follow a clock that is set back', () => {
  vi.useFakeTimers({ now: new Date('2026-03-01T10:00:00Z'), toFake: ['Date'] });
  onTestFinished(() => void vi.useRealTimers());
  expect([currentTime(), currentTime()]).toEqual([
    '2026-03-01T10:00:00.000000+00:00',
    '2026-03-01T10:00:00.000001+00:00',
  ]);
  vi.setSystemTime(new Date('2026-03-01T09:58:00Z'));
  expect(currentTime()).toBe('2026-03-01T09:58:00.000000+00:00');
});
