import { vi } from 'vitest';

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
