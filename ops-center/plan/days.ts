const dayLength = 86_400_000;

/** Whether it names a day that exists, as `2026-11-14`. */
export function isDay(value: unknown): value is string {
  if (typeof value !== 'string' || !/^\d{4}-\d\d-\d\d$/.test(value)) return false;
  const time = Date.parse(value);
  return !Number.isNaN(time) && new Date(time).toISOString().startsWith(value);
}

/** Also within the years for which somebody may plan. */
export const isPlannedDay = (value: unknown): value is string =>
  isDay(value) && value >= '2000-01-01' && value <= '2199-12-31';

/** A day, or a time with seconds and a zone. */
export function isMoment(value: unknown): value is string {
  if (isDay(value)) return true;
  const [, day] = /^(.{10})T\d\d:\d\d:\d\d(?:\.\d{1,3})?(?:Z|[+-]\d\d:\d\d)$/.exec(String(value)) ?? [];
  return isDay(day) && !Number.isNaN(Date.parse(String(value)));
}

export const addDays = (day: string, count: number): string =>
  new Date(Date.parse(day) + count * dayLength).toISOString().slice(0, 10);
