/** What a clock and a calendar on the wall show. Months count from 1. */
export interface WallTime {
  year: number;
  month: number;
  day: number;
  hour: number;
  minute: number;
}

const asIfUtc = ({ year, month, day, hour, minute }: WallTime) => {
  const date = new Date(0);
  date.setUTCFullYear(year, month - 1, day);
  date.setUTCHours(hour, minute);
  return date.getTime();
};

/** Making a format takes longer than using it a hundred times. */
const formats = new Map<string, Intl.DateTimeFormat>();

function getFormat(timeZone: string | undefined): Intl.DateTimeFormat {
  const known = formats.get(timeZone ?? '');
  if (known) return known;
  const format = new Intl.DateTimeFormat('en-u-ca-gregory-nu-latn', {
    timeZone,
    hourCycle: 'h23',
    year: 'numeric',
    month: 'numeric',
    day: 'numeric',
    hour: 'numeric',
    minute: 'numeric',
  });
  // The computer's own may change while the application runs.
  if (timeZone) formats.set(timeZone, format);
  return format;
}

/** The computer's own. */
export const currentTimeZone = (): string => Intl.DateTimeFormat().resolvedOptions().timeZone || 'UTC';

/** Others may plan in a time zone that this computer doesn't know. Then the person's own has to do. */
export function findTimeZone(name: string): string {
  try {
    getFormat(name);
    return name;
  } catch {
    return currentTimeZone();
  }
}

export function toWallTime(date: Date, timeZone: string | undefined): WallTime {
  const parts = Object.fromEntries(
    getFormat(timeZone)
      .formatToParts(date)
      .map(part => [part.type, Number(part.value)]),
  );
  return parts as unknown as WallTime;
}

/** How far the clock is from the world's at that moment, in minutes. */
export const findUtcOffset = (date: Date, timeZone: string | undefined): number =>
  asIfUtc(toWallTime(date, timeZone)) / 60_000 - Math.floor(date.getTime() / 60_000);

/** The same as "UTC+03:00". */
export function formatUtcOffset(date: Date, timeZone: string | undefined): string {
  const minutes = findUtcOffset(date, timeZone);
  const part = (count: number) => `${Math.floor(count)}`.padStart(2, '0');
  return `UTC${minutes < 0 ? '-' : '+'}${part(Math.abs(minutes) / 60)}:${part(Math.abs(minutes) % 60)}`;
}

const halfDay = 43_200_000;

/** All moments at which the clock shows this: none while it is put forward, and two when it is put back. */
export function findMoments(wall: WallTime, timeZone: string | undefined): readonly Date[] {
  const target = asIfUtc(wall);
  const shown = (instant: number) => asIfUtc(toWallTime(new Date(instant), timeZone));
  const around = [-halfDay, halfDay].map(distance => {
    const near = target + distance;
    return target - (shown(near) - near);
  });
  return [...new Set(around)].filter(instant => shown(instant) === target).map(instant => new Date(instant));
}

/** A time that the change to summer time leaves out becomes the one an hour later; one that comes twice, the first. */
export function fromWallTime(wall: WallTime, timeZone: string | undefined): Date {
  const target = asIfUtc(wall);
  const shown = (instant: number) => asIfUtc(toWallTime(new Date(instant), timeZone));
  const offsetAt = (instant: number) => shown(instant) - instant;
  const [before, after] = [target - offsetAt(target - halfDay), target - offsetAt(target + halfDay)];
  return new Date(shown(before) !== target && shown(after) === target ? after : before);
}
