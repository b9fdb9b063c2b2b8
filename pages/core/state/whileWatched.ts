import type { ReadableStore } from './store.ts';

/** The store, with work that begins with its first listener and ends with its last. `start` answers what ends it. */
export function whileWatched<T>(
  { getSnapshot, subscribe }: ReadableStore<T>,
  start: () => () => void,
): ReadableStore<T> {
  let listeners = 0;
  let stop = () => {};
  return {
    getSnapshot,
    subscribe(listener) {
      const leave = subscribe(listener);
      listeners += 1;
      if (listeners === 1) stop = start();
      return () => {
        leave();
        listeners -= 1;
        if (listeners === 0) stop();
      };
    },
  };
}
