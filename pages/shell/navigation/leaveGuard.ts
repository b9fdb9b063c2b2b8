import type { NavigationGuard } from '#ui/navigationGuard/navigationGuard.ts';

/** What somebody who has to wait on the way asks afterwards. */
export interface Permit {
  /** False once the person has gone elsewhere, or has new work to lose. */
  isCurrent(): boolean;
  /** Runs the change that the way leads to, unless it is too late. */
  commit(change: () => void): boolean;
}

/** One way at a time, and none past unsaved work: whoever sets out gives up the way before. */
export function createLeaveGuard(guard: NavigationGuard) {
  let latest: { ticket?: symbol; giveUp(): void } | undefined;

  function cancel(): void {
    const given = latest;
    latest = undefined;
    if (given?.ticket) guard.cancelDeparture(given.ticket);
    given?.giveUp();
  }

  /** Begins to work when the person may leave. Answers whether that came to a change. */
  function prepare(work: (permit: Permit) => unknown): Promise<boolean> {
    cancel();
    const { promise, resolve, reject } = Promise.withResolvers<boolean>();
    const way: NonNullable<typeof latest> = { giveUp: () => resolve(false) };
    latest = way;
    const stay = () => {
      if (latest === way) cancel();
    };

    async function begin() {
      const { revision } = guard.readState();
      const isCurrent = () => {
        const state = guard.readState();
        return latest === way && !state.disposed && state.stable && !state.pending && state.revision === revision;
      };
      const commit = (change: () => void) => {
        if (!isCurrent()) return false;
        latest = undefined;
        change();
        resolve(true);
        return true;
      };
      try {
        await work({ isCurrent, commit });
      } catch (failure) {
        reject(failure);
      }
      stay();
    }
    const decision = guard.requestDeparture(() => void begin(), stay);
    if (decision.kind === 'confirmation') way.ticket = decision.ticket;
    if (decision.kind === 'blocked') stay();
    return promise;
  }

  return { prepare, cancel, isOnTheWay: () => latest !== undefined };
}
