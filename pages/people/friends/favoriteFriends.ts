import { createStore, type ReadableStore } from '#core/state/store.ts';
import { localPageStorage, type PageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { kept } from '#shell/kernel/kept.ts';

/** The ids of the friends whom the person wants to see first. They stay on this device. */
export interface FavoriteFriends extends ReadableStore<readonly string[]> {
  toggle(userId: string): void;
}

const storageKey = 'zuvan:favorite-friends:v1';

function createFavoriteFriends(ownId: string, storage: PageStorage): FavoriteFriends {
  const readAll = () => {
    const stored = storage.readJson(storageKey);
    return isRecord(stored) ? (stored as Readonly<Record<string, readonly string[]>>) : {};
  };
  const favorites = createStore(readAll()[ownId] ?? []);
  return {
    getSnapshot: favorites.getSnapshot,
    subscribe: favorites.subscribe,
    toggle(userId) {
      const known = favorites.getSnapshot();
      favorites.set(known.includes(userId) ? known.filter(id => id !== userId) : [...known, userId]);
      storage.writeJson(storageKey, { ...readAll(), [ownId]: favorites.getSnapshot() });
    },
  };
}

export const favoriteFriends = kept('favoriteFriends', ({ userId }) => createFavoriteFriends(userId, localPageStorage));
