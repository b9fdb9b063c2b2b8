/** Waits as planned, or less if somebody is in a hurry, and no longer once all is over. */
export function createAlarm(signal: AbortSignal) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let due = Number.POSITIVE_INFINITY;
  let wake: (() => void) | undefined;

  function ring(): void {
    clearTimeout(timer);
    due = Number.POSITIVE_INFINITY;
    wake?.();
    wake = undefined;
  }
  function set(milliseconds: number): void {
    const time = performance.now() + milliseconds;
    if (!wake || time >= due) return;
    clearTimeout(timer);
    due = time;
    timer = setTimeout(ring, milliseconds);
  }
  signal.addEventListener('abort', ring);
  return {
    wait: (milliseconds: number): Promise<void> =>
      new Promise(done => {
        wake = done;
        if (signal.aborted) ring();
        else set(milliseconds);
      }),
    hurry: set,
  };
}

export type Alarm = ReturnType<typeof createAlarm>;
