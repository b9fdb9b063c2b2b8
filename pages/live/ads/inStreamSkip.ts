import { inStreamSkipDelayMs } from '#business/ads/inStreamAds.ts';

interface BreakTimes {
  readonly startedAtMs: number;
  /** The backend can let people wait longer, and never shorter. */
  readonly skipAvailableAtMs?: number | undefined;
  readonly nowMs: number;
}

/** Whether a viewer may skip the ad now, and otherwise how long they have to wait. All times are of one clock. */
export function computeInStreamSkip({ startedAtMs, skipAvailableAtMs = Number.NaN, nowMs }: BreakTimes) {
  const earliest = startedAtMs + inStreamSkipDelayMs;
  const from = Number.isFinite(skipAvailableAtMs) ? Math.max(earliest, skipAvailableAtMs) : earliest;
  const enabled = Number.isFinite(from) && Number.isFinite(nowMs) && nowMs >= from;
  const remaining = enabled || Number.isNaN(from - nowMs) ? 0 : from - nowMs;
  return { enabled, secondsRemaining: Math.ceil(remaining / 1000), skipAvailableAtMs: from };
}
