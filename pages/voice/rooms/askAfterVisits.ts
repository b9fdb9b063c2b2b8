/** The media server needs a moment to know who has come or gone. */
const settlingTime = 300;
const shortestRest = 1_000;
/** Everybody hears of a visit at the same moment: where there are many, each of them asks less often. */
const restForEachMember = 5;

/** Asks a moment after somebody came or left, and only now and then however many do, or pretend to. */
export function askAfterVisits(countMembers: () => number, ask: () => void) {
  let askedAt = 0;
  let timer: ReturnType<typeof setTimeout> | undefined;
  function askNow(): void {
    timer = undefined;
    askedAt = Date.now();
    ask();
  }
  return {
    noteVisit(): void {
      const rest = Math.max(shortestRest, countMembers() * restForEachMember);
      timer ??= setTimeout(askNow, Math.max(settlingTime, askedAt + rest - Date.now()));
    },
    stop: () => clearTimeout(timer),
  };
}
