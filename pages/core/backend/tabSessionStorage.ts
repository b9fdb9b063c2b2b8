import { sessionPageStorage } from '../storage/pageStorage.ts';

export interface TabStorage {
  getItem(key: string): string | null;
  setItem(key: string, value: string): void;
  removeItem(key: string): void;
}

/** The tab's session storage; what it refuses lives in memory. */
export function createTabSessionStorage(): TabStorage {
  /** Null covers a value that session storage would not give up. */
  const memory = new Map<string, string | null>();
  return {
    getItem: key => (memory.has(key) ? (memory.get(key) ?? null) : sessionPageStorage.read(key)),
    setItem(key, value) {
      if (sessionPageStorage.write(key, value)) memory.delete(key);
      else memory.set(key, value);
    },
    removeItem(key) {
      if (sessionPageStorage.remove(key)) memory.delete(key);
      else memory.set(key, null);
    },
  };
}
