import { expect, test } from 'vitest';
import { commitWallTime, formatUtcOffset, fromWallTime, resolveWallTime, toWallTime } from './zonedTime.ts';

const wallOf = (typed: string) => {
  const [year = 0, month = 0, day = 0, hour = 0, minute = 0] = typed.split(/\D/).map(Number);
  return { year, month, day, hour, minute };
};

test.each([
  ['Europe/Istanbul', '2026-06-21T18:30', '2026-06-21T15:30Z'],
  ['Europe/Berlin', '2026-01-05T00:00', '2026-01-04T23:00Z'],
  ['Europe/Berlin', '2026-03-29T02:30', '2026-03-29T01:30Z', '2026-03-29T03:30'],
  ['America/New_York', '2026-03-08T02:30', '2026-03-08T07:30Z', '2026-03-08T03:30'],
  ['America/New_York', '2026-11-01T01:30', '2026-11-01T05:30Z'],
  ['Pacific/Kiritimati', '2026-12-31T23:59', '2026-12-31T09:59Z'],
])('%s %s', (timeZone, typed, instant, shown = typed) => {
  const date = fromWallTime(wallOf(typed), timeZone);
  expect(date).toEqual(new Date(instant));
  expect(toWallTime(date, timeZone)).toMatchObject(wallOf(shown));
});

test.each([
  ['Europe/Berlin', '2027-03-28T02:30', []],
  ['Europe/Berlin', '2027-10-31T02:30', ['2027-10-31T00:30:00.000Z', '2027-10-31T01:30:00.000Z']],
  ['Europe/Berlin', '2027-11-01T02:30', ['2027-11-01T01:30:00.000Z']],
  ['Pacific/Auckland', '2027-04-04T02:30', ['2027-04-03T13:30:00.000Z', '2027-04-03T14:30:00.000Z']],
  ['Pacific/Chatham', '2027-04-04T02:30', ['2027-04-03T12:45:00.000Z']],
])('in %s the clock shows %s at %j', (timeZone, typed, moments) => {
  const found = resolveWallTime(wallOf(typed), timeZone);
  expect(found.map(one => one.toISOString())).toEqual(moments);
});

test.each([
  ['the same time', '2027-10-31T02:30', '2027-10-31T01:30:00.000Z'],
  ['another one that comes twice', '2027-10-31T02:45', '2027-10-31T00:45:00.000Z'],
  ['one that is left out', '2027-03-28T02:30', undefined],
])('the second half past two of a night in autumn becomes %s', (_, typed, moment) => {
  const second = new Date('2027-10-31T01:30Z');
  expect(commitWallTime(second, wallOf(typed), 'Europe/Berlin')?.toISOString()).toBe(moment);
});

test.each([
  ['Europe/Istanbul', 'UTC+03:00'],
  ['UTC', 'UTC+00:00'],
  ['Pacific/Marquesas', 'UTC-09:30'],
])('the clock of %s is at %s', (timeZone, offset) => {
  expect(formatUtcOffset(new Date('2026-06-21T15:30:45.500Z'), timeZone)).toBe(offset);
});
