/** Timers can't count further and would fire at once. */
const longestWait = 2 ** 31 - 1;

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
