import { sessionPageStorage } from '#core/storage/pageStorage.ts';

const key = 'zuvan:startup-failure-attempt';

/** How often this window has failed to start. It outlives reloads and ends with the window. */
export function readStartupFailureAttempt(): number {
  const count = Number(sessionPageStorage.read(key));
  return Number.isFinite(count) && count > 0 ? Math.floor(count) : 0;
}

/** Where nothing can be stored it still counts this failure, but never a second one. */
export function incrementStartupFailureAttempt(): number {
  const count = readStartupFailureAttempt() + 1;
  sessionPageStorage.write(key, String(count));
  return count;
}
