import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { serverClock } from '../backend/serverClock.ts';
import { createDateTimeService } from './dateTimeService.ts';

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2025, 5, 14, 9, 0), toFake: ['Date'] });
  vi.stubGlobal('navigator', { language: 'en-GB' });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.unstubAllEnvs();
});

test('messages say no more than it takes to tell when they came', () => {
  const times = createDateTimeService();
  const at = (year: number, month: number, day: number) => new Date(year, month - 1, day, 7, 5);
  expect(
    [at(2025, 6, 14), at(2025, 6, 13), at(2025, 6, 7), at(2024, 6, 14)].map(date => times.formatMessageTime(date)),
  ).toEqual(['07:05', 'Fri 07:05', '7 Jun, 07:05', '14 Jun 2024, 07:05']);
});

test('follows language, date style and clock from the moment they change', () => {
  const times = createDateTimeService();
  const date = new Date(2025, 5, 14, 19, 5);
  expect(times.formatFullTimestamp(date)).toBe('Saturday, 14 Jun 2025, 19:05');
  times.configure({ language: 'de', dateStyle: 'descriptive', timeFormat: 'system' });
  expect(times.formatFullTimestamp(date)).toBe('Samstag, 14. Juni 2025 um 19:05');
  times.configure({ language: 'en', dateStyle: 'numeric', timeFormat: '12h' });
  expect(times.formatCompactDateTime(date)).toBe('14/06, 7:05 pm');
  expect(times.formatCompactDateTime(date, { locale: 'tr' })).toContain('7:05');
  expect(times.formatEventRange(date, new Date(2025, 5, 14, 20, 0))).toMatch(/^14\/06, 7:05\s–\s8:00\spm$/);
});

test.each([
  [-20_000, 'now'],
  [-5 * 60_000, '5 min ago'],
  [-47 * 3_600_000, '1 day ago'],
  [2 * 3_600_000, 'in 2 hr'],
])('%d milliseconds are "%s"', (distance, text) => {
  const now = new Date();
  expect(createDateTimeService().formatRelativeTime(new Date(now.getTime() + distance), { now })).toBe(text);
});

test('days belong to a time zone', () => {
  const times = createDateTimeService();
  const [before, after] = [new Date(2025, 5, 13, 23, 59, 30), new Date(2025, 5, 14, 0, 0, 30)];
  expect([before, after].map(date => times.getCalendarDayKey(date))).toEqual(['2025-06-13', '2025-06-14']);
  const utc = '2025-06-14T23:30:00Z';
  expect(times.getCalendarDayKey(utc, { timeZone: 'Europe/Istanbul' })).toBe('2025-06-15');
  expect(times.formatEventTime(utc, { timeZone: 'Europe/Istanbul' })).toBe('02:30');
  expect(times.formatEventTime(utc, { timeZone: 'Mars/Olympus' })).toBe(times.formatEventTime(utc));
});

test('whoever travels reads the time of the place where they are', () => {
  const times = createDateTimeService();
  const hoursIn = (timeZone: string) => {
    vi.stubEnv('TZ', timeZone);
    return times.formatEventTime('2025-06-14T12:00:00Z');
  };
  expect(['Asia/Kolkata', 'America/Sao_Paulo', 'Pacific/Auckland'].map(hoursIn)).toEqual(['17:30', '09:00', '00:00']);
  // In winter their clocks show the same.
  vi.useFakeTimers({ now: Date.parse('2025-01-10') });
  expect(['Europe/Berlin', 'Africa/Lagos'].map(hoursIn)).toEqual(['14:00', '13:00']);
  vi.useRealTimers();
});

test.each([undefined, null, '', 'soon', 'May 1', 7, new Date(Number.NaN)])('%s is no instant', value => {
  const times = createDateTimeService();
  expect(times.parseDate(value)).toBeNull();
  expect(times.formatMessageTime(value as string)).toBe('');
});

test('what was just written was just written, however slow this computer’s clock is', () => {
  const written = new Date(Date.now() + 2 * 3_600_000);
  vi.spyOn(serverClock, 'now').mockReturnValueOnce(written.getTime());
  expect(createDateTimeService().formatRelativeTime(written)).toBe('now');
});
