import { expect, test, vi } from 'vitest';
import type { CommunityEvent } from './communityEvent.ts';
import { findNextDates, listLaterDates, repeatRules } from './eventRepeat.ts';

test.each(Object.values(repeatRules))('a date that was moved by thousands of years holds nobody up: %s', rule => {
  const written = vi.spyOn(Intl.DateTimeFormat.prototype, 'formatToParts');
  const event = {
    startsAt: '9000-01-01T18:00:00Z',
    scheduleTimezone: 'Europe/Berlin',
    recurrenceRule: rule,
    metadata: { usual: { starts_at: '2030-01-01T18:00:00Z' } },
  } as Partial<CommunityEvent> as CommunityEvent;
  expect(listLaterDates(event)[0]?.toISOString()).toMatch(/^9000-0[12]-..T18:00/);
  expect(written.mock.calls.length).toBeLessThan(10_000);
});

test.each([
  ['Europe/Berlin', '2030-03-24T01:00Z', ['2030-03-31T01:00', '2030-04-07T00:00']],
  ['Australia/Lord_Howe', '2030-09-28T15:45Z', ['2030-10-05T15:45', '2030-10-12T15:15']],
])('a night that leaves out the usual hour moves no other date: %s', (timeZone, startsAt, expected) => {
  vi.useFakeTimers({ now: Date.parse('2030-01-01') });
  const [start, rule] = [new Date(startsAt), repeatRules.weekly];
  const event = { startsAt, scheduleTimezone: timeZone, recurrenceRule: rule, metadata: {} };
  const later = listLaterDates(event as Partial<CommunityEvent> as CommunityEvent);
  expect(later.slice(0, 2).map(date => date.toISOString().slice(0, 16))).toEqual(expected);
  const next = findNextDates({ start, end: new Date(+start + 1_800_000) }, { rule, timeZone, now: +start });
  expect(Number(next.end) - Number(next.start)).toBe(1_800_000);
  vi.useRealTimers();
});
