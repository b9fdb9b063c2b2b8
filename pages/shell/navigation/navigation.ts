import { createStore, type ReadableStore } from '#core/state/store.ts';
import { createNavigationGuard, type NavigationGuard } from '#ui/navigationGuard/navigationGuard.ts';
import { createLeaveGuard, type Permit } from './leaveGuard.ts';
import type { Destination, Place } from './places.ts';

/** Where the person is. Every change passes the question about unsaved work. */
export interface Navigation extends ReadableStore<Place> {
  /**
   * Goes there at once, or when the person agrees to leave unsaved work; `alongside` changes what belongs to the new
   * place. Answers whether it came to that.
   */
  open(to: Destination, alongside?: () => void): Promise<boolean>;
  /** For places that have to be found first: the person is asked before, and may still go elsewhere meanwhile. */
  prepare(find: (way: Way) => unknown): Promise<boolean>;
  /** Whether a place is being looked up, or the question about unsaved work is open. */
  isOnTheWay(): boolean;
  /** Where workspaces report their unsaved work. */
  readonly guard: NavigationGuard;
  /** For the next person. */
  clear(): void;
}

export interface Way {
  /** Ask after each wait: the person may have gone elsewhere. */
  isCurrent(): boolean;
  /** Answers false when it is too late. */
  open(to: Destination, alongside?: () => void): boolean;
}

/** Where everybody begins. */
export const home: Place = { view: 'mentionFeed' };

export function createNavigation(): Navigation {
  const place = createStore<Place>(home);
  const guard = createNavigationGuard();
  guard.open();
  const { prepare, cancel, isOnTheWay } = createLeaveGuard(guard);

  const arrive = ({ commit }: Permit, to: Destination, alongside?: () => void) =>
    commit(() => {
      alongside?.();
      const here = place.getSnapshot();
      const isWayBack = 'returnTo' in here && here.returnTo === to;
      // A new record each time but on the way back: somebody who opens a place again wants to see it from the start.
      place.set(typeof to === 'string' ? { view: to } : isWayBack ? to : { ...to });
    });

  return {
    getSnapshot: place.getSnapshot,
    subscribe: place.subscribe,
    guard,
    isOnTheWay,
    open: (to, alongside) => prepare(permit => arrive(permit, to, alongside)),
    prepare: find =>
      prepare(permit => find({ isCurrent: permit.isCurrent, open: (to, alongside) => arrive(permit, to, alongside) })),
    clear() {
      cancel();
      place.set(home);
    },
  };
}
