import { secondClock } from '#core/realtime/clock.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { writeDuration } from './writeDuration.ts';

/** How long something has been going on, second by second. */
export function RunningTime({ since }: { since: Date | string | number }) {
  const second = useStoreValue(secondClock);
  return writeDuration(Math.max(0, second - new Date(since).getTime() / 1_000)).padStart(5, '0');
}
