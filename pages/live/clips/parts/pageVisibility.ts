import type { ReadableStore } from '#core/state/store.ts';

export const pageVisibility: ReadableStore<boolean> = {
  getSnapshot: () => !document.hidden,
  subscribe(listener) {
    const tell = () => listener(!document.hidden);
    document.addEventListener('visibilitychange', tell);
    return () => document.removeEventListener('visibilitychange', tell);
  },
};
