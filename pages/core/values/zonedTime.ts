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
export const browserTimeZone = (): string => Intl.DateTimeFormat().resolvedOptions().timeZone || 'UTC';

/** Others may plan in a time zone that this computer doesn't know. Then the person's own has to do. */
export function findTimeZone(name: string): string {
  try {
    getFormat(name);
    return name;
  } catch {
    return browserTimeZone();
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

/** What the clock shows at that moment, counted as if it were the world's. */
const wallClockAt = (instant: number, timeZone: string | undefined): number =>
  asIfUtc(toWallTime(new Date(instant), timeZone));

/** No clock is further from the world's, nor changes twice within two of them. */
const day = 86_400_000;

/** All moments at which the clock shows this: none while it is put forward, and two when it is put back. */
export function resolveWallTime(wall: WallTime, timeZone: string | undefined): readonly Date[] {
  const shown = asIfUtc(wall);
  const offsets = [shown - day, shown + day].map(instant => wallClockAt(instant, timeZone) - instant);
  return [...new Set(offsets)]
    .map(offset => shown - offset)
    .filter(instant => wallClockAt(instant, timeZone) === shown)
    .map(instant => new Date(instant));
}

/** A time that the change to summer time leaves out becomes the one an hour later; one that comes twice, the first. */
export function fromWallTime(wall: WallTime, timeZone: string | undefined): Date {
  const before = asIfUtc(wall) - day;
  return resolveWallTime(wall, timeZone)[0] ?? new Date(before - wallClockAt(before, timeZone) + asIfUtc(wall));
}

/**
 * The moment that somebody means who sets the clock to this; none while it is put forward. What shows that already stays
 * the same moment, also when that time comes twice.
 */
export function commitWallTime(value: Date | null, wall: WallTime, timeZone: string | undefined): Date | undefined {
  if (value && wallClockAt(value.getTime(), timeZone) === asIfUtc(wall)) return value;
  return resolveWallTime(wall, timeZone)[0];
}
