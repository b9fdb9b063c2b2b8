import { expect, test } from 'vitest';
import { detectRadioReminderEvent, type RadioReminder } from './detectRadioReminderEvent.ts';

const startsAt = '2026-03-01T20:00:00Z';
const later = '2026-03-01T21:00:00Z';
const reminder: RadioReminder = {
  id: 'reminder',
  radioSessionId: 'night',
  minutesBefore: 15,
  startsAt,
  status: 'scheduled',
  lastKey: null,
};
const at = (time: string) => Date.parse(`2026-03-01T${time}:00Z`);

test.each([
  ['nothing long before', { status: 'scheduled', startsAt }, '19:44', undefined],
  ['a quarter of an hour before', { status: 'scheduled', startsAt }, '19:45', 'starts_soon'],
  ['a host who is late', { status: 'scheduled', startsAt }, '20:14', 'starts_soon'],
  ['nothing when nobody came', { status: 'scheduled', startsAt }, '20:15', undefined],
  ['the beginning', { status: 'live', startsAt }, '20:00', 'live'],
  ['another time', { status: 'scheduled', startsAt: later }, '12:00', 'schedule_changed'],
  ['a cancellation before another time', { status: 'cancelled', startsAt: later }, '12:00', 'cancelled'],
  ['the beginning rather than another time', { status: 'live', startsAt: later }, '21:01', 'live'],
  ['the end, and of no time that has passed', { status: 'ended', startsAt: later }, '23:00', 'stale'],
  ['the end', { status: 'ended', startsAt }, '21:00', 'stale'],
] as const)('somebody who waits learns of %s', (_, session, time, event) => {
  const news = detectRadioReminderEvent(reminder, session, at(time));
  expect(news?.kind).toBe(event);
  if (news) expect(detectRadioReminderEvent({ ...reminder, lastKey: news.key }, session, at(time))).toBeUndefined();
});
