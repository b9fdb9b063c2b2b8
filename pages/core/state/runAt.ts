/** Timers stand still while the computer sleeps: when it wakes up, what is due comes this much late at most. */
const longestWait = 60_000;

/** Calls `run` at a moment, however far away that is. The answer ends the waiting. */
export function runAt(time: number, run: () => unknown, now = Date.now): () => void {
  let timer: ReturnType<typeof setTimeout>;
  /** `most` is left of the first wait: a clock that is set back meanwhile makes it no longer. */
  const wait = (most = Infinity) => {
    const left = Math.min(most, time - now());
    timer = left > longestWait ? setTimeout(wait, longestWait, left - longestWait) : setTimeout(run, left);
  };
  wait();
  return () => clearTimeout(timer);
}
