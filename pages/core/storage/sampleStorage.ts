import { vi } from 'vitest';
import type { PageStorage } from './pageStorage.ts';

/** For tests: local storage that can be full. */
export function stubLocalStorage() {
  const items = new Map<string, string>();
  const storage = { items, isFull: false };
  const change = (apply: () => unknown) => {
    if (storage.isFull) throw new DOMException('full', 'QuotaExceededError');
    apply();
  };
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => items.get(key) ?? null,
    setItem: (key: string, text: string) => change(() => items.set(key, text)),
    removeItem: (key: string) => change(() => items.delete(key)),
  });
  return storage;
}

/** For tests: the storage of one device, which outlives its pages. */
export function createDeviceStorage(): PageStorage {
  const items = new Map<string, string>();
  const write = (key: string, text: string) => items.set(key, text).has(key);
  return {
    read: key => items.get(key) ?? null,
    readJson: key => JSON.parse(items.get(key) ?? 'null'),
    write,
    writeJson: (key, value) => write(key, JSON.stringify(value)),
    remove: key => items.delete(key),
    keys: () => [...items.keys()],
  };
}
