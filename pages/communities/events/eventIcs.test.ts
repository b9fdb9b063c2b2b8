import { expect, test } from 'vitest';
import { normalizeExternalUrl } from '#contract/links/externalUrl.ts';
import { type CommunityEventRow, mapCommunityEventRow } from './communityEvent.ts';
import { describeTimeZone } from './describeTimeZone.ts';
import { googleCalendarUrl, outlookCalendarUrl, writeEventIcs } from './eventIcs.ts';

const event = mapCommunityEventRow({
  id: 'walk',
  title: 'Soup; bread, and 🥖',
  description: `First line\n${'ü'.repeat(60)}`,
  starts_at: '2030-07-01T16:00:00Z',
  ends_at: null,
  timezone: 'Europe/Berlin',
  location_data: { venueName: 'Pier 4' },
  updated_at: '2030-01-01T00:00:00Z',
} as CommunityEventRow);
const link = 'https://corvela.example/events/walk';
const read = (changes = {}) => writeEventIcs({ ...event, ...changes }, link).split('\r\n');

test('calendars get the moment, the place and the link', () => {
  const lines = read();
  expect(lines).toEqual(
    expect.arrayContaining([
      'DTSTART:20300701T160000Z',
      'DTEND:20300701T180000Z',
      'SUMMARY:Soup\\; bread\\, and 🥖',
      'LOCATION:Pier 4',
      `URL:${link}`,
    ]),
  );
  // Parsers join a line with the one after it that begins with a blank.
  expect(lines.join('\r\n').replaceAll('\r\n ', '')).toContain(`First line\\n${'ü'.repeat(60)}\\n\\n${link}`);
  expect(Math.max(...lines.map(line => Buffer.byteLength(line)))).toBeLessThanOrEqual(75);
});

test('a whole day is the day on which it takes place, wherever the reader is', () => {
  const day = { isAllDay: true, startsAt: '2030-06-30T22:00:00Z', endsAt: '2030-07-01T22:00:00Z' };
  expect(read(day)).toEqual(expect.arrayContaining(['DTSTART;VALUE=DATE:20300701', 'DTEND;VALUE=DATE:20300702']));
  expect(new URL(googleCalendarUrl({ ...event, ...day }, link)).searchParams.get('dates')).toBe('20300701/20300702');
  const { searchParams } = new URL(outlookCalendarUrl({ ...event, ...day }, link));
  expect([searchParams.get('startdt'), searchParams.get('enddt')]).toEqual(['2030-07-01', '2030-07-02']);
});

test.each([
  ['FREQ=WEEKLY', {}, 'RRULE:FREQ=WEEKLY'],
  [
    'FREQ=MONTHLY;BYMONTHDAY=30',
    { startsAt: '2030-02-28T18:00Z' },
    'RRULE:FREQ=MONTHLY;BYMONTHDAY=28,29,30;BYSETPOS=-1',
  ],
  ['FREQ=MONTHLY', { startsAt: '2030-01-30T18:00Z' }, 'RRULE:FREQ=MONTHLY;BYMONTHDAY=28,29,30;BYSETPOS=-1'],
  ['FREQ=MONTHLY;BYMONTHDAY=30', {}, 'RRULE:FREQ=MONTHLY'],
  ['FREQ=WEEKLY', { metadata: { usual: { starts_at: event.startsAt } } }, null],
  ['FREQ=HOURLY', {}, null],
])('Google learns how an event comes again: %s %o', (recurrenceRule, changes, expected) => {
  const { searchParams } = new URL(googleCalendarUrl({ ...event, recurrenceRule, ...changes }, link));
  expect([searchParams.get('recur'), searchParams.get('ctz')]).toEqual([expected, expected && 'Europe/Berlin']);
});

test('a file repeats an event by the clocks of its place', () => {
  const lines = read({ recurrenceRule: 'FREQ=WEEKLY' });
  expect(lines).toEqual(
    expect.arrayContaining([
      'DTSTART;TZID=Europe/Berlin:20300701T180000',
      'DTEND;TZID=Europe/Berlin:20300701T200000',
      'RRULE:FREQ=WEEKLY',
    ]),
  );
  const zone = (timeZone: string) =>
    describeTimeZone(timeZone, Date.parse(event.startsAt)).filter(line => /^(DTSTART|R|TZOFF)/.test(line));
  expect(zone('Europe/Berlin').slice(3)).toEqual([
    'DTSTART:20301027T030000',
    'RRULE:FREQ=YEARLY;BYMONTH=10;BYDAY=-1SU',
    'TZOFFSETFROM:+0200',
    'TZOFFSETTO:+0100',
    'DTSTART:20310330T020000',
    'RRULE:FREQ=YEARLY;BYMONTH=3;BYDAY=-1SU',
    'TZOFFSETFROM:+0100',
    'TZOFFSETTO:+0200',
  ]);
  expect(zone('America/St_Johns')).toContain('RRULE:FREQ=YEARLY;BYMONTH=3;BYDAY=2SU');
  expect(zone('Europe/Istanbul')).toEqual(['DTSTART:20300701T190000', 'TZOFFSETFROM:+0300', 'TZOFFSETTO:+0300']);
  // Its clocks go by the moon in some years.
  expect(zone('Asia/Gaza')).toContain('RDATE:20361018T020000');
  const day = { isAllDay: true, startsAt: '2030-06-30T22:00:00Z', endsAt: '2030-07-01T22:00:00Z' };
  expect(read({ ...day, recurrenceRule: 'FREQ=WEEKLY' })).toEqual(
    expect.arrayContaining(['DTSTART;VALUE=DATE:20300701', 'RRULE:FREQ=WEEKLY']),
  );
});

test('calendars learn that an event is off', () => {
  expect(read({ cancelledAt: '2030-06-01T00:00:00Z' })).toContain('STATUS:CANCELLED');
});

test.each([
  ['Google', googleCalendarUrl, 'details'],
  ['Outlook', outlookCalendarUrl, 'body'],
])('an event with much to read can be opened in %s', (_, write, field) => {
  const address = write({ ...event, description: 'Приходите все! '.repeat(300) }, link);
  expect(normalizeExternalUrl(address)).toBe(address);
  expect(new URL(address).searchParams.get(field)).toMatch(new RegExp(`^Приходите все! .*…\\n\\n${link}$`));
});
