import { expect, test } from 'vitest';
import { type Density, listDays, turnPages } from './calendarDays.ts';

const write = (date: Date) => [date.getFullYear(), date.getMonth() + 1, date.getDate()].join('-');

const [sunday, monday] = [0, 1];

test.each<[Density, string, number, number, string, string]>([
  ['month', 'one that begins on a Sunday', sunday, 42, '2026-11-1', '2026-12-12'],
  ['month', 'one that begins on a Sunday, in weeks from Monday on', monday, 42, '2026-10-26', '2026-12-6'],
  ['month', 'one with a day of 25 hours', sunday, 42, '2026-9-27', '2026-11-7'],
  ['week', 'the one around a Wednesday', sunday, 7, '2026-10-18', '2026-10-24'],
  ['week', 'the one around a Wednesday, from Monday on', monday, 7, '2026-10-19', '2026-10-25'],
  ['day', 'the day itself', monday, 1, '2026-10-21', '2026-10-21'],
])('a %s: %s', (density, kind, firstWeekday, count, first, last) => {
  const anchor = kind.includes('Sunday') ? new Date(2026, 10, 21) : new Date(2026, 9, 21);
  const days = listDays(density, anchor, firstWeekday).map(write);
  expect([new Set(days).size, days[0], days.at(-1)]).toEqual([count, first, last]);
});

test('a page further stays in the next month, whatever its length', () => {
  expect(write(turnPages('month', new Date(2026, 0, 31), 1))).toBe('2026-2-28');
  expect(write(turnPages('month', new Date(2026, 0, 31), -1))).toBe('2025-12-31');
  expect(write(turnPages('week', new Date(2026, 9, 21), 1))).toBe('2026-10-28');
});
