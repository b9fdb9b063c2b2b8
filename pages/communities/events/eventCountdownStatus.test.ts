import { expect, test } from 'vitest';
import { eventCountdownStatus, isEventOver } from './eventCountdownStatus.ts';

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

test.each([
  [-180, { status: 'published' }, true],
  [-60, { status: 'live' }, false],
  [-60, { status: 'completed' }, true],
  [-180, { status: 'draft' }, false],
  [60, { status: 'published', cancelledAt: '2026-01-01' }, true],
] as const)('%s minutes from now, %j: nobody can come any more is %s', (minutes, event, expected) => {
  const startsAt = new Date(Date.now() + minutes * minute).toISOString();
  expect(isEventOver({ startsAt, ...event })).toBe(expected);
});
