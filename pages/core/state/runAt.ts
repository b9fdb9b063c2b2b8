/** Timers stand still while the computer sleeps: when it wakes up, what is due comes this much late at most. */
const longestWait = 60_000;

/** Calls `run` at a moment, however far away that is. The answer ends the waiting. */
export function runAt(time: number, run: () => unknown, now = Date.now): () => void {
  let timer: ReturnType<typeof setTimeout>;
  const wait = () => {
    const left = time - now();
    timer = setTimeout(left > longestWait ? wait : run, Math.min(left, longestWait));
  };
  wait();
  return () => clearTimeout(timer);
}
