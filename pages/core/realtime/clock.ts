import { createListeners } from '../state/listeners.ts';
import type { ReadableStore } from '../state/store.ts';
import { whileWatched } from '../state/whileWatched.ts';
import { lookRegularly } from './lookRegularly.ts';

/** All who follow it hear of it at once, so that a page full of times is drawn once. */
function createClock(pause: number): ReadableStore<number> {
  const listeners = createListeners<number>();
  const getSnapshot = () => Math.floor(Date.now() / pause);
  return whileWatched({ getSnapshot, subscribe: listeners.add }, () =>
    lookRegularly(() => listeners.tell(getSnapshot()), pause),
  );
}

/** The minute that it is, while the window is seen. Whoever shows how soon or how long ago something is follows it. */
export const clock = createClock(60_000);

/** The second that it is, for what runs. */
export const secondClock = createClock(1_000);
