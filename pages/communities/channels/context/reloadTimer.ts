type Reason = 'change' | 'error' | 'interval' | 'focus';

const quietPeriod = 30_000;

/** Turns the many signs that something may have changed into few reloads. Of several requests the earliest counts. */
export function createReloadTimer(reload: () => void) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let due = Number.POSITIVE_INFINITY;
  let lastRun = Date.now();
  let errors = 0;

  function takeDelay(reason: Reason): number {
    if (reason === 'error') return 5_000 * 2 ** Math.min(errors++, 4);
    return reason === 'change' ? 1_000 : 0;
  }

  return {
    request(reason: Reason): void {
      const now = Date.now();
      if (reason === 'focus' && now - lastRun < quietPeriod) return;
      const delay = takeDelay(reason);
      if (now + delay >= due) return;
      clearTimeout(timer);
      due = now + delay;
      timer = setTimeout(() => {
        due = Number.POSITIVE_INFINITY;
        lastRun = Date.now();
        reload();
      }, delay);
    },
    noteConnected(): void {
      errors = 0;
    },
    stop(): void {
      clearTimeout(timer);
      // Nothing is earlier than that, so what still arrives is passed over.
      due = Number.NEGATIVE_INFINITY;
    },
  };
}
