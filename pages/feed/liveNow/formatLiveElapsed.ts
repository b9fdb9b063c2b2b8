import { serverClock } from '#core/backend/serverClock.ts';

/** How long somebody has been live: 1:05, or 1:02:05. Null when nobody can tell. */
export function formatLiveElapsed(startedAt: string, now = serverClock.now()): string | null {
  const seconds = Math.max(0, Math.floor((now - Date.parse(startedAt)) / 1_000));
  if (Number.isNaN(seconds)) return null;
  const two = (value: number) => `${value}`.padStart(2, '0');
  const [hours, minutes] = [Math.floor(seconds / 3_600), Math.floor((seconds % 3_600) / 60)];
  return hours ? `${hours}:${two(minutes)}:${two(seconds % 60)}` : `${minutes}:${two(seconds % 60)}`;
}
