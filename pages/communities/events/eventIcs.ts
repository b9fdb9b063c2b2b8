import { longestExternalUrl } from '#contract/links/externalUrl.ts';
import { serviceWebOrigin } from '#core/config/serviceAddresses.ts';
import { offerDownload } from '#core/download/offerDownload.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { cutText } from '#core/values/cutText.ts';
import { findTimeZone } from '#core/values/zonedTime.ts';
import type { CommunityEvent } from './communityEvent.ts';
import { describeTimeZone, writeWallTime } from './describeTimeZone.ts';
import { usualEventLength } from './eventCountdownStatus.ts';
import { toCalendarRule } from './eventRepeat.ts';

const dayMs = 86_400_000;

/** What calendars learn of an event. */
type CalendarEvent = Pick<
  CommunityEvent,
  | ('id' | 'title' | 'description' | 'shortDescription' | 'updatedAt' | 'cancelledAt')
  | ('startsAt' | 'endsAt' | 'isAllDay' | 'scheduleTimezone' | 'locationData' | 'externalMeetingUrl')
  | 'recurrenceRule'
> &
  Partial<Pick<CommunityEvent, 'metadata'>>;

/** Leads to the event from anywhere, also to one of no community. */
export const eventPublicUrl = (eventId: string): string => `${serviceWebOrigin}/events/${eventId}`;

const toIso = (time: number) => new Date(time).toISOString();

/** As calendars write it: `20300101T120000Z`. */
const stamp = (time: string) => time.replaceAll(/[-:]|\.\d+/g, '');

/** Whole days are dates, the same in every time zone; the last one is the day after. */
function timesOf({ startsAt, endsAt, isAllDay, scheduleTimezone: timeZone }: CalendarEvent) {
  const start = Date.parse(startsAt);
  const end = endsAt ? Date.parse(endsAt) : start + usualEventLength;
  if (!isAllDay) return { start: toIso(start), end: toIso(end) };
  const day = (time: number, days = 0) =>
    toIso(Date.parse(dateTimeService.getCalendarDayKey(new Date(time), { timeZone })) + days * dayMs).slice(0, 10);
  // Midnight already belongs to the next day.
  return { start: day(start), end: day(Math.max(start, end - 1), 1) };
}

const placeOf = ({ locationData, externalMeetingUrl }: CalendarEvent) =>
  [locationData.venueName, externalMeetingUrl].filter(Boolean).join(', ');

const describe = ({ description, shortDescription }: CalendarEvent, link: string) =>
  [description || shortDescription, link].filter(Boolean).join('\n\n');

/** How it comes again, for calendars. A date that was moved alone leads to no others, and one that is off to none. */
const findRule = (event: CalendarEvent): string | undefined =>
  event.metadata?.usual || event.cancelledAt || !event.recurrenceRule
    ? undefined
    : toCalendarRule(event.recurrenceRule, new Date(event.startsAt), event.scheduleTimezone);

/** RFC 5545: a sign with a meaning of its own gets a backslash, and a line has 75 bytes at most. */
function line(name: string, value: string): string {
  const text = `${name}:${value.replaceAll(/[\\;,]/g, '\\$&').replaceAll(/\r?\n/g, '\\n')}`;
  let [folded, length] = ['', 0];
  for (const sign of text) {
    const bytes = new TextEncoder().encode(sign).length;
    if (length + bytes > 75) [folded, length] = [`${folded}\r\n `, 1];
    folded += sign;
    length += bytes;
  }
  return folded;
}

export function writeEventIcs(event: CalendarEvent, link: string): string {
  const { start, end } = timesOf(event);
  const rule = findRule(event);
  // What comes again keeps to the clocks there, so it is told by them.
  const timeZone = rule && !event.isAllDay ? findTimeZone(event.scheduleTimezone) : undefined;
  const kind = event.isAllDay ? ';VALUE=DATE' : timeZone ? `;TZID=${timeZone}` : '';
  const write = (time: string) => (timeZone ? writeWallTime(Date.parse(time), timeZone) : stamp(time));
  const place = placeOf(event);
  return [
    'BEGIN:VCALENDAR',
    'VERSION:2.0',
    'PRODID:-//Corvela//Events//EN',
    ...(timeZone ? describeTimeZone(timeZone, Date.parse(start)) : []),
    'BEGIN:VEVENT',
    line('UID', `${event.id}@${new URL(serviceWebOrigin).host}`),
    `DTSTAMP:${stamp(toIso(Date.parse(event.updatedAt)))}`,
    `DTSTART${kind}:${write(start)}`,
    `DTEND${kind}:${write(end)}`,
    ...(rule ? [`RRULE:${rule}`] : []),
    line('SUMMARY', event.title),
    line('DESCRIPTION', describe(event, link)),
    ...(place ? [line('LOCATION', place)] : []),
    // An address is no text: nothing in it is escaped.
    `URL:${link}`,
    `STATUS:${event.cancelledAt ? 'CANCELLED' : 'CONFIRMED'}`,
    'END:VEVENT',
    'END:VCALENDAR',
    '',
  ].join('\r\n');
}

export function downloadEventIcs(event: CalendarEvent, link: string): boolean {
  const name = event.title.replaceAll(/[^\p{L}\p{N}]+/gu, '-').replaceAll(/^-|-$/g, '') || 'event';
  return offerDownload(`${name}.ics`, writeEventIcs(event, link), 'text/calendar');
}

/** What people write about an event can be longer than an address may be: it ends early, and the link tells the rest. */
function fitDescription(event: CalendarEvent, link: string, write: (description: string) => string): string {
  const about = event.description || event.shortDescription || '';
  let address = write(describe(event, link));
  for (let length = about.length; length > 0 && address.length > longestExternalUrl; ) {
    length = Math.floor(length * 0.9);
    address = write(describe({ ...event, description: `${cutText(about, length)}…` }, link));
  }
  return address;
}

export function googleCalendarUrl(event: CalendarEvent, link: string): string {
  const { start, end } = timesOf(event);
  const details = { action: 'TEMPLATE', text: event.title, dates: stamp(`${start}/${end}`), location: placeOf(event) };
  const rule = findRule(event);
  // With the time zone, so that later dates keep to the clocks there.
  const repeat = rule ? { recur: `RRULE:${rule}`, ctz: event.scheduleTimezone } : {};
  return fitDescription(
    event,
    link,
    description =>
      `https://calendar.google.com/calendar/render?${new URLSearchParams({ ...details, ...repeat, details: description })}`,
  );
}

export function outlookCalendarUrl(event: CalendarEvent, link: string): string {
  const { start, end } = timesOf(event);
  const details = {
    rru: 'addevent',
    path: '/calendar/action/compose',
    subject: event.title,
    startdt: start,
    enddt: end,
    allday: String(event.isAllDay),
    location: placeOf(event),
  };
  return fitDescription(
    event,
    link,
    body => `https://outlook.live.com/calendar/0/deeplink/compose?${new URLSearchParams({ ...details, body })}`,
  );
}
