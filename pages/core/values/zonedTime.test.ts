import { expect, test } from 'vitest';
import { findMoments, formatUtcOffset, fromWallTime, toWallTime } from './zonedTime.ts';

test.each([
  ['Europe/Istanbul', '2026-06-21T18:30', '2026-06-21T15:30Z'],
  ['Europe/Berlin', '2026-01-05T00:00', '2026-01-04T23:00Z'],
  ['Europe/Berlin', '2026-03-29T02:30', '2026-03-29T01:30Z', '2026-03-29T03:30'],
  ['America/New_York', '2026-03-08T02:30', '2026-03-08T07:30Z', '2026-03-08T03:30'],
  ['America/New_York', '2026-11-01T01:30', '2026-11-01T05:30Z'],
  ['Pacific/Kiritimati', '2026-12-31T23:59', '2026-12-31T09:59Z'],
])('%s %s', (timeZone, typed, instant, shown = typed) => {
  const [year = 0, month = 0, day = 0, hour = 0, minute = 0] = typed.split(/\D/).map(Number);
  const date = fromWallTime({ year, month, day, hour, minute }, timeZone);
  expect(date).toEqual(new Date(instant));
  const [y = 0, m = 0, d = 0, h = 0, min = 0] = shown.split(/\D/).map(Number);
  expect(toWallTime(date, timeZone)).toMatchObject({ year: y, month: m, day: d, hour: h, minute: min });
});

test.each([
  [3, 28, []],
  [10, 31, ['2027-10-31T00:30:00.000Z', '2027-10-31T01:30:00.000Z']],
  [11, 1, ['2027-11-01T01:30:00.000Z']],
])('half past two in Berlin on %d/%d is %j', (month, day, moments) => {
  const found = findMoments({ year: 2027, month, day, hour: 2, minute: 30 }, 'Europe/Berlin');
  expect(found.map(one => one.toISOString())).toEqual(moments);
});

test.each([
  ['Europe/Istanbul', 'UTC+03:00'],
  ['UTC', 'UTC+00:00'],
  ['Pacific/Marquesas', 'UTC-09:30'],
])('the clock of %s is at %s', (timeZone, offset) => {
  expect(formatUtcOffset(new Date('2026-06-21T15:30:45.500Z'), timeZone)).toBe(offset);
});
