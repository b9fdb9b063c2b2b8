const whole = (value: number): number => (Number.isInteger(value) ? Math.max(0, value) : 0);

/** What the backend guesses, as the card shows it: how full the bar is, and the wait in the unit that people use. */
export function normalizeQueueEstimate({ ahead, seconds }: { ahead: number; seconds: number }) {
  const wait = whole(seconds);
  return {
    percent: Math.min(92, Math.max(8, 100 - 5 * whole(ahead))),
    duration:
      wait < 60 ? { key: 'seconds' as const, count: wait } : { key: 'minutes' as const, count: Math.round(wait / 60) },
  };
}
