import { createStore, type ReadableStore } from '#core/state/store.ts';
import type { ViewName } from './views.ts';

export interface Place {
  readonly view: ViewName;
}

export interface Navigation extends ReadableStore<Place> {
  open(view: ViewName): void;
}

export function createNavigation(first: ViewName = 'mentionFeed'): Navigation {
  const place = createStore<Place>({ view: first });
  return {
    getSnapshot: place.getSnapshot,
    subscribe: place.subscribe,
    open(view) {
      if (view !== place.getSnapshot().view) place.set({ view });
    },
  };
}
