import { expect, test } from 'vitest';
import { type Density, listDays, turnPages } from './calendarDays.ts';

const write = (date: Date) => [date.getFullYear(), date.getMonth() + 1, date.getDate()].join('-');

test.each<[Density, string, number, string, string]>([
  ['month', 'one that begins on a Sunday', 42, '2026-11-1', '2026-12-12'],
  ['month', 'one with a day of 25 hours', 42, '2026-9-27', '2026-11-7'],
  ['week', 'the one around a Wednesday', 7, '2026-10-18', '2026-10-24'],
  ['day', 'the day itself', 1, '2026-10-21', '2026-10-21'],
])('a %s: %s', (density, kind, count, first, last) => {
  const anchor = kind.includes('Sunday') ? new Date(2026, 10, 21) : new Date(2026, 9, 21);
  const days = listDays(density, anchor).map(write);
  expect([new Set(days).size, days[0], days.at(-1)]).toEqual([count, first, last]);
});

test('a page further stays in the next month, whatever its length', () => {
  expect(write(turnPages('month', new Date(2026, 0, 31), 1))).toBe('2026-2-28');
  expect(write(turnPages('month', new Date(2026, 0, 31), -1))).toBe('2025-12-31');
  expect(write(turnPages('week', new Date(2026, 9, 21), 1))).toBe('2026-10-28');
});
