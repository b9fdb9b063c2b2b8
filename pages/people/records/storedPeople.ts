import { createStore, type ReadableStore } from '#core/state/store.ts';
import { localPageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';

export interface StoredPeople extends ReadableStore<readonly string[]> {
  /** Puts somebody on the list, or takes them off it. */
  set(userId: string, isListed: boolean): void;
}

/** A list of user ids that stays on this device, one for each account. */
export function createStoredPeople(storageKey: string, ownId: string): StoredPeople {
  const readAll = () => {
    const stored = localPageStorage.readJson(storageKey);
    return isRecord(stored) ? (stored as Readonly<Record<string, readonly string[]>>) : {};
  };
  const people = createStore(readAll()[ownId] ?? []);
  return {
    getSnapshot: people.getSnapshot,
    subscribe: people.subscribe,
    set(userId, isListed) {
      people.update(known => [...known.filter(id => id !== userId), ...(isListed ? [userId] : [])]);
      localPageStorage.writeJson(storageKey, { ...readAll(), [ownId]: people.getSnapshot() });
    },
  };
}
