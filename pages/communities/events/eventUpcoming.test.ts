import { expect, test } from 'vitest';
import { countUpcomingEvents } from './eventUpcoming.ts';

const now = Date.parse('2030-01-01T12:00:00Z');
const later = (milliseconds: number) => new Date(now + milliseconds).toISOString();
const week = 7 * 24 * 3_600_000;

test('events of the next seven days count, unless they are off or the person stays away', () => {
  const events = [
    { id: 'now', startsAt: later(0) },
    { id: 'now', startsAt: later(0) },
    { id: 'last', startsAt: later(week) },
    { id: 'past', startsAt: later(-1) },
    { id: 'far', startsAt: later(week + 1) },
    { id: 'unknown', startsAt: 'soon' },
    { id: 'off', startsAt: later(1), cancelledAt: later(-1) },
    { id: 'without', startsAt: later(1), currentUserRsvp: 'not_going' },
  ];
  expect(countUpcomingEvents(events, now)).toBe(2);
});
