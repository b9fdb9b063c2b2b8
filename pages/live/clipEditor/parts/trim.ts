import type { TimeRange } from '../../clips/clipRecords.ts';

/* All times are milliseconds of the recording. */

const MIN_CLIP_MS = 5000;
const MAX_CLIP_MS = 90_000;
/** What the timeline shows at once: over a whole evening, half a minute would be too narrow to take hold of. */
const TIMELINE_WINDOW_MS = 180_000;

export interface Trim extends TimeRange {
  readonly total: number;
  readonly windowStart: number;
  readonly playhead: number;
}

export type Handle = 'startMs' | 'endMs';

export const clamp = (value: number, least: number, most: number): number => Math.min(Math.max(value, least), most);

export function beginTrim(durationMs: number): Trim {
  const total = Number.isFinite(durationMs) ? Math.max(0, Math.floor(durationMs)) : 0;
  return { total, startMs: 0, endMs: Math.min(total, 30_000), windowStart: 0, playhead: 0 };
}

export const isLongEnough = ({ total }: Trim) => total >= MIN_CLIP_MS;
export const windowSpan = ({ total }: Trim) => clamp(total, 1, TIMELINE_WINDOW_MS);

export const seek = (trim: Trim, to: number): Trim => ({ ...trim, playhead: clamp(to, 0, trim.total) });

export const boundsOf = ({ total, startMs, endMs }: Trim, handle: Handle): readonly [least: number, most: number] =>
  handle === 'startMs'
    ? [Math.max(0, endMs - MAX_CLIP_MS), Math.max(0, endMs - MIN_CLIP_MS)]
    : [Math.min(total, startMs + MIN_CLIP_MS), Math.min(total, startMs + MAX_CLIP_MS)];

/** The window follows the handle, and the picture shows where it stands. */
export function moveHandle(trim: Trim, handle: Handle, to: number): Trim {
  if (!isLongEnough(trim)) return trim;
  const value = clamp(to, ...boundsOf(trim, handle));
  const windowStart = clamp(trim.windowStart, value - windowSpan(trim), value);
  return seek({ ...trim, [handle]: value, windowStart }, value);
}

/** Further along a long recording: the selection comes with the window and keeps its length. */
export function moveWindow(trim: Trim, to: number): Trim {
  const { total, startMs, endMs } = trim;
  const span = windowSpan(trim);
  const windowStart = clamp(to, 0, Math.max(0, total - span));
  const start = clamp(windowStart + Math.min(60_000, span - MIN_CLIP_MS), 0, total - MIN_CLIP_MS);
  return seek({ ...trim, windowStart, startMs: start, endMs: Math.min(total, start + endMs - startMs) }, start);
}

/** In per cent of the timeline. */
export const placeOf = (trim: Trim, time: number) =>
  clamp(((time - trim.windowStart) * 100) / windowSpan(trim), 0, 100);

export const timeAt = (trim: Trim, fraction: number) =>
  Math.round((trim.windowStart + windowSpan(trim) * clamp(fraction, 0, 1)) / 1000) * 1000;

/** Undefined for keys that move no handle. */
export function keyedTime(trim: Trim, handle: Handle, key: string, isShifted: boolean): number | undefined {
  const step = isShifted ? 5000 : 1000;
  const [least, most] = boundsOf(trim, handle);
  if (key === 'Home') return least;
  if (key === 'End') return most;
  if (key === 'ArrowLeft' || key === 'ArrowDown') return trim[handle] - step;
  if (key === 'ArrowRight' || key === 'ArrowUp') return trim[handle] + step;
  return undefined;
}

/** Ranges that only touch don't overlap. */
export const overlaps = ({ startMs, endMs }: TimeRange, ranges: readonly TimeRange[]) =>
  ranges.some(range => range.startMs < endMs && range.endMs > startMs);

export const isValidTrim = (trim: Trim, excluded: readonly TimeRange[]) => {
  const length = trim.endMs - trim.startMs;
  return isLongEnough(trim) && length >= MIN_CLIP_MS && length <= MAX_CLIP_MS && !overlaps(trim, excluded);
};
