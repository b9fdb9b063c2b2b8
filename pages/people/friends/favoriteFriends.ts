import type { ReadableStore } from '#core/state/store.ts';
import { kept } from '#shell/kernel/kept.ts';
import { createStoredPeople } from '../records/storedPeople.ts';

/** The ids of the friends whom the person wants to see first. */
export interface FavoriteFriends extends ReadableStore<readonly string[]> {
  toggle(userId: string): void;
}

export const favoriteFriends = kept('favoriteFriends', ({ userId: ownId }): FavoriteFriends => {
  const { set, ...favorites } = createStoredPeople('zuvan:favorite-friends:v1', ownId);
  return { ...favorites, toggle: userId => set(userId, !favorites.getSnapshot().includes(userId)) };
});
