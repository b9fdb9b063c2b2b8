import { expect, test } from 'vitest';
import { type CommunityEventRow, dayZone, mapCommunityEventRow } from './communityEvent.ts';
import { eventDate } from './eventDate.ts';
import { listLaterDates } from './eventRepeat.ts';

test.each([
  ['in a time zone that only newer computers know', { timezone: 'America/Atlantis' }, 'JAN', 13],
  ['for the year 10000', { starts_at: '10000-01-15T12:00:00+00:00' }, '', 0],
])('an event that somebody has planned %s breaks no list', (_, planned, month, laterDates) => {
  const usual = { starts_at: '2030-01-15T12:00:00+00:00', timezone: 'UTC', is_all_day: true };
  const row = { ...usual, recurrence_rule: 'FREQ=WEEKLY', ...planned };
  const event = mapCommunityEventRow(row as Partial<CommunityEventRow> as CommunityEventRow);
  expect(eventDate(event.startsAt, 'en', dayZone(event)).month).toBe(month);
  expect(listLaterDates(event)).toHaveLength(laterDates);
});
