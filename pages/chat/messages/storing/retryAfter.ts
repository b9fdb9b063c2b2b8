const longestWait = 30_000;

/** A wait that a backend asks for, in milliseconds. Services write it as seconds, milliseconds or the time it ends. */
export function parseRetryAfterMs(value: unknown, now = Date.now()): number | undefined {
  const wait = readWait(value, now);
  return Number.isFinite(wait) && wait >= 0 ? Math.min(wait, longestWait) : undefined;
}

function readWait(value: unknown, now: number): number {
  if (typeof value === 'number') return value > 1_000 ? value : value * 1_000;
  if (typeof value !== 'string' || !value.trim()) return Number.NaN;
  const seconds = Number(value);
  return Number.isNaN(seconds) ? Math.max(0, Date.parse(value) - now) : seconds * 1_000;
}
