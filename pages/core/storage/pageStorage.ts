type Area = 'localStorage' | 'sessionStorage';

/** The browser's own storage, for those who must tell a missing one from a failing one. Null where it can't be had. */
export function browserStorage(area: Area): Storage | null {
  try {
    return globalThis[area] ?? null;
  } catch {
    return null;
  }
}

/** Storage that never raises: what can't be read counts as absent, what can't be written answers false. */
export interface PageStorage {
  read(key: string): string | null;
  /** Undefined when absent, unreadable or not JSON. */
  readJson(key: string): unknown;
  write(key: string, text: string): boolean;
  writeJson(key: string, value: unknown): boolean;
  remove(key: string): boolean;
  keys(): readonly string[];
}

export const localPageStorage = createPageStorage('localStorage');
export const sessionPageStorage = createPageStorage('sessionStorage');

function createPageStorage(area: Area): PageStorage {
  const attempt = <T>(operation: (storage: Storage) => T): T | undefined => {
    const storage = browserStorage(area);
    if (!storage) return undefined;
    try {
      return operation(storage);
    } catch {
      return undefined;
    }
  };
  const write = (key: string, text: string) =>
    attempt(storage => {
      storage.setItem(key, text);
      return true;
    }) ?? false;
  return {
    read: key => attempt(storage => storage.getItem(key)) ?? null,
    readJson: key => attempt(storage => JSON.parse(storage.getItem(key) ?? '') as unknown),
    write,
    writeJson: (key, value) => write(key, JSON.stringify(value)),
    remove: key =>
      attempt(storage => {
        storage.removeItem(key);
        return true;
      }) ?? false,
    keys: () => attempt(storage => Object.keys(storage)) ?? [],
  };
}
