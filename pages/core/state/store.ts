import { createListeners } from './listeners.ts';

/** What every service offers to those who only watch it. */
export interface ReadableStore<T> {
  getSnapshot(): T;
  /** The listener hears of later changes only; the answer ends the subscription. */
  subscribe(listener: (snapshot: T) => void): () => void;
}

export interface Store<T> extends ReadableStore<T> {
  set(next: T): void;
  update(change: (current: T) => T): void;
}

/** Snapshots are replaced, never changed in place: setting the same value again tells nobody. */
export function createStore<T>(initial: T): Store<T> {
  let current = initial;
  const listeners = createListeners<T>();
  const set = (next: T) => {
    if (Object.is(current, next)) return;
    current = next;
    listeners.tell(next);
  };
  return {
    getSnapshot: () => current,
    subscribe: listeners.add,
    set,
    update: change => set(change(current)),
  };
}
