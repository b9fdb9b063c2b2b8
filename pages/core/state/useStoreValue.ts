import { useRef, useSyncExternalStore } from 'react';
import type { ReadableStore } from './store.ts';

/**
 * Reads a store in a component. With a selector the component draws again only when the selected value differs;
 * a selector may build a new list or record on each call, as long as its members stay the same.
 */
export function useStoreValue<T>(store: ReadableStore<T>): T;
export function useStoreValue<T, Selected>(store: ReadableStore<T>, select: (snapshot: T) => Selected): Selected;
export function useStoreValue<T>(store: ReadableStore<T>, select: (snapshot: T) => unknown = same): unknown {
  const last = useRef<unknown>(undefined);
  return useSyncExternalStore(store.subscribe, () => {
    const selected = select(store.getSnapshot());
    if (!haveSameMembers(last.current, selected)) last.current = selected;
    return last.current;
  });
}

const same = (snapshot: unknown) => snapshot;

function haveSameMembers(a: unknown, b: unknown): boolean {
  if (Object.is(a, b)) return true;
  if (!isPlain(a) || !isPlain(b) || Array.isArray(a) !== Array.isArray(b)) return false;
  const keys = Object.keys(a);
  return keys.length === Object.keys(b).length && keys.every(key => Object.hasOwn(b, key) && Object.is(a[key], b[key]));
}

/** Maps, sets and dates have no own members to compare. */
function isPlain(value: unknown): value is Record<string, unknown> {
  if (typeof value !== 'object' || value === null) return false;
  const prototype: unknown = Object.getPrototypeOf(value);
  return prototype === Object.prototype || prototype === Array.prototype || prototype === null;
}
