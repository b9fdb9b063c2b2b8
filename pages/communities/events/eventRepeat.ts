import { serverClock } from '#core/backend/serverClock.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { keysOf } from '#core/values/keysOf.ts';
import { fromWallTime, toWallTime, type WallTime } from '#core/values/zonedTime.ts';
import type { CommunityEvent } from './communityEvent.ts';

/** How often an event comes again, in the words of RFC 5545. */
export const repeatRules = {
  weekly: 'FREQ=WEEKLY',
  fortnightly: 'FREQ=WEEKLY;INTERVAL=2',
  monthly: 'FREQ=MONTHLY',
} as const;
export type EventRepeat = keyof typeof repeatRules;

/** What follows a month that was too short for the day on which people meet. */
const monthDay = /(?<=^FREQ=MONTHLY);BYMONTHDAY=(\d+)$/;

/** Nothing for an event that doesn't repeat, and for rules from elsewhere. */
export function readRepeat(rule: string | null | undefined): EventRepeat | undefined {
  const plain = rule?.replace(monthDay, '');
  return keysOf(repeatRules).find(repeat => repeatRules[repeat] === plain);
}

/** On which day of a month people meet, also in one that is too short for it. */
function findMonthDay(wall: WallTime, rule: string): number {
  const isLastOfMonth = wall.day === monthLength(wall, 0);
  return isLastOfMonth ? Math.max(wall.day, Number(monthDay.exec(rule)?.[1] ?? 0)) : wall.day;
}

/** As other calendars understand it: they leave out the months that are too short, where people here meet on the last day. */
export function toCalendarRule(rule: string, start: Date, timeZone: string): string | undefined {
  const repeat = readRepeat(rule);
  const day = findMonthDay(toWallTime(start, timeZone), rule);
  if (repeat !== 'monthly' || day <= 28) return repeat && repeatRules[repeat];
  const lastDays = [28, 29, 30, 31].filter(last => last <= day);
  return `${repeatRules.monthly};BYMONTHDAY=${lastDays.join()};BYSETPOS=-1`;
}

interface EventDates {
  readonly start: Date;
  /** Null for an open end. */
  readonly end: Date | null;
}

const dayLength = 86_400_000;
/** How many days lie between two dates, on the average. */
const usualGap: Record<EventRepeat, number> = { weekly: 7, fortnightly: 14, monthly: 365.2425 / 12 };

interface NextDates extends EventDates {
  /** For those that follow. */
  readonly rule: string;
  /** The clocks leave out the usual hour: those that follow have to be counted from an earlier date. */
  readonly isAtOtherHour: boolean;
}

/** The first dates that lie ahead, at the same hour of the clocks there. */
export function findNextDates(
  { start, end }: EventDates,
  { rule, timeZone, now = serverClock.now() }: { rule: string; timeZone: string; now?: number },
): NextDates {
  const repeat = readRepeat(rule);
  if (!repeat) throw new RangeError(`No dates follow from ${rule}.`);
  const wall = toWallTime(start, timeZone);
  const day = findMonthDay(wall, rule);
  const daysUntil = {
    weekly: (times: number) => 7 * times,
    fortnightly: (times: number) => 14 * times,
    monthly: (times: number) => {
      const next = Date.UTC(wall.year, wall.month - 1 + times, Math.min(day, monthLength(wall, times)));
      return (next - Date.UTC(wall.year, wall.month - 1, wall.day)) / dayLength;
    },
  }[repeat];
  const move = (date: Date, days: number) => {
    const from = toWallTime(date, timeZone);
    return fromWallTime({ ...from, day: from.day + days }, timeZone);
  };
  // Somebody may have moved a date by thousands of years.
  let times = Math.max(1, Math.floor((now - start.getTime()) / (usualGap[repeat] * dayLength)) - 1);
  while (move(start, daysUntil(times)).getTime() <= now) times += 1;
  const days = daysUntil(times);
  const nextStart = move(start, days);
  const nextEnd = end && move(end, days);
  const showsOther = (date: Date, next: Date) => {
    const [before, after] = [toWallTime(date, timeZone), toWallTime(next, timeZone)];
    return before.hour !== after.hour || before.minute !== after.minute;
  };
  return {
    start: nextStart,
    // The hour that is left out may be all that it takes.
    end: end && nextEnd && nextEnd <= nextStart ? new Date(+nextStart + +end - +start) : nextEnd,
    rule: repeat === 'monthly' && day > 28 ? `${repeatRules.monthly};BYMONTHDAY=${day}` : repeatRules[repeat],
    isAtOtherHour: showsOther(start, nextStart) || (end && nextEnd ? showsOther(end, nextEnd) : false),
  };
}

const threeMonths = 92 * dayLength;

/** What follows a date that stands ahead. None of it is planned yet. Where that date alone was moved, the others keep to theirs. */
export function listLaterDates(
  event: Pick<CommunityEvent, 'startsAt' | 'scheduleTimezone' | 'recurrenceRule' | 'cancelledAt' | 'metadata'>,
): readonly Date[] {
  const { scheduleTimezone: timeZone, recurrenceRule: rule, cancelledAt } = event;
  const first = Date.parse(event.startsAt);
  if (!rule || !readRepeat(rule) || cancelledAt || !(first > serverClock.now())) return [];
  const dates: Date[] = [];
  const { usual } = event.metadata;
  const from = new Date(isRecord(usual) ? String(usual.starts_at) : first);
  for (let now = Math.max(first, from.getTime()); ; ) {
    const { start } = findNextDates({ start: from, end: null }, { rule, timeZone, now });
    if (start.getTime() > first + threeMonths) return dates;
    dates.push(start);
    now = start.getTime();
  }
}

/** Where people meet on the dates that follow, if this one alone is elsewhere. */
export function findUsualVenue({ metadata: { usual }, locationData }: CommunityEvent): string | undefined {
  const place = isRecord(usual) && isRecord(usual.location_data) ? usual.location_data.venueName : undefined;
  return typeof place === 'string' && place !== locationData.venueName ? place : undefined;
}

const monthLength = ({ year, month }: WallTime, monthsLater: number) =>
  new Date(Date.UTC(year, month + monthsLater, 0)).getUTCDate();
