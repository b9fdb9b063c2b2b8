import { expect, test } from 'vitest';
import { eventCountdownStatus } from './eventCountdownStatus.ts';

const start = Date.UTC(2026, 0, 1, 12);
const minute = 60_000;

test.each([
  [-90, 'soon', 1, 30],
  [-25 * 60, 'later', 25, 0],
  [-0.5, 'soon', 0, 1],
  [60, 'live', 0, 0],
  [180, 'ended', 0, 0],
])('%s minutes after its start an event is "%s"', (minutes, kind, hours, left) => {
  const status = eventCountdownStatus(new Date(start).toISOString(), null, start + minutes * minute);
  expect(status).toEqual({ kind, hours, minutes: left });
});

test('an event ends when it says so, and one without a start has no countdown', () => {
  const end = new Date(start + 5 * minute).toISOString();
  expect(eventCountdownStatus(new Date(start).toISOString(), end, start + 6 * minute)?.kind).toBe('ended');
  expect(eventCountdownStatus('some day')).toBeUndefined();
});
