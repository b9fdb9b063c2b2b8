import { findUtcOffset } from '#core/values/zonedTime.ts';

const minute = 60_000;
const week = 10_080 * minute;
/** Long enough to tell the fourth Sunday of a month from the last. */
const weeksAhead = 7 * 53;
const weekdays = ['SU', 'MO', 'TU', 'WE', 'TH', 'FR', 'SA'];

interface ClockChange {
  /** What the clocks would show at that moment if they went on as before, written down as if it were the world's time. */
  readonly shown: Date;
  /** How far they are from the world's, in minutes. */
  readonly before: number;
  readonly after: number;
}

/** What a clock shows, as calendars write it: `20300101T120000`. */
const stamp = (shown: Date) => shown.toISOString().replaceAll(/[-:]|\.\d+Z/g, '');

export const writeWallTime = (time: number, timeZone: string): string =>
  stamp(new Date(time + findUtcOffset(new Date(time), timeZone) * minute));

function listChanges(timeZone: string, from: number): ClockChange[] {
  const offsetAt = (time: number) => findUtcOffset(new Date(time), timeZone);
  return Array.from({ length: weeksAhead }, (_, count) => from + count * week).flatMap(start => {
    const [before, after] = [offsetAt(start), offsetAt(start + week)];
    if (before === after) return [];
    let [earliest, latest] = [Math.floor(start / minute), Math.ceil((start + week) / minute)];
    while (latest - earliest > 1) {
      const middle = Math.floor((earliest + latest) / 2);
      if (offsetAt(middle * minute) === before) earliest = middle;
      else latest = middle;
    }
    return { shown: new Date((latest + before) * minute), before, after };
  });
}

/** For changes that come on the same Sunday of the same month each year. */
function findYearlyRule(changes: readonly ClockChange[]): string | undefined {
  const [first = [], ...others] = changes.map(({ shown }) => {
    const [month, day] = [shown.getUTCMonth() + 1, shown.getUTCDate()];
    const isLast = day + 7 > new Date(Date.UTC(shown.getUTCFullYear(), month, 0)).getUTCDate();
    return [Math.ceil(day / 7), ...(isLast ? [-1] : [])].map(
      count => `FREQ=YEARLY;BYMONTH=${month};BYDAY=${count}${weekdays[shown.getUTCDay()]}`,
    );
  });
  return others.length > 0 ? first.find(rule => others.every(rules => rules.includes(rule))) : undefined;
}

function writeOffset(minutes: number): string {
  const [hours, rest] = [Math.floor(Math.abs(minutes) / 60), Math.abs(minutes) % 60];
  return `${minutes < 0 ? '-' : '+'}${`${hours * 100 + rest}`.padStart(4, '0')}`;
}

/** How the clocks there go from that moment on, for calendars that repeat something by them. */
export function describeTimeZone(timeZone: string, from: number): string[] {
  const offset = findUtcOffset(new Date(from), timeZone);
  const now = { shown: new Date(from + offset * minute), before: offset, after: offset };
  const kinds = Map.groupBy([now, ...listChanges(timeZone, from)], ({ before, after }) => `${before} ${after}`);
  return [
    'BEGIN:VTIMEZONE',
    `TZID:${timeZone}`,
    ...[...kinds.values()].flatMap(changes => {
      const [{ shown, before, after }, ...later] = changes as [ClockChange, ...ClockChange[]];
      const kind = after > before ? 'DAYLIGHT' : 'STANDARD';
      const rule = findYearlyRule(changes);
      return [
        `BEGIN:${kind}`,
        `DTSTART:${stamp(shown)}`,
        ...(rule ? [`RRULE:${rule}`] : later.map(change => `RDATE:${stamp(change.shown)}`)),
        `TZOFFSETFROM:${writeOffset(before)}`,
        `TZOFFSETTO:${writeOffset(after)}`,
        `END:${kind}`,
      ];
    }),
    'END:VTIMEZONE',
  ];
}
