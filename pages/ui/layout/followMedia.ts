/*
 * Turns a media query into a store whose snapshot is read afresh each time; without `matchMedia`
 * it stays false and never tells anybody.
 */
import type { ReadableStore } from '#core/state/store.ts';

/** Whether the window fulfils a media query. */
export function followMedia(query: string): ReadableStore<boolean> {
  const list = globalThis.matchMedia?.(query);
  return {
    getSnapshot: () => list?.matches ?? false,
    subscribe(listener) {
      const tell = () => listener(list.matches);
      list?.addEventListener('change', tell);
      return () => list?.removeEventListener('change', tell);
    },
  };
}
