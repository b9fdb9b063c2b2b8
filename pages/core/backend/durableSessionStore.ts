import { browserStorage } from '../storage/pageStorage.ts';

/** Keeps sign-ins across restarts. Fails where it can't. */
export interface DurableStorage {
  getItem(key: string): Promise<string | null>;
  setItem(key: string, value: string): Promise<void>;
  removeItem(key: string): Promise<void>;
}

/** The one of the browser build; the desktop application has its host's. */
export const durableSessionStore: DurableStorage = {
  getItem: async key => localStorageOrFail().getItem(key),
  setItem: async (key, value) => localStorageOrFail().setItem(key, value),
  removeItem: async key => localStorageOrFail().removeItem(key),
};

function localStorageOrFail(): Storage {
  const storage = browserStorage('localStorage');
  if (!storage) throw new Error('Local storage is not available.');
  return storage;
}
