import { afterEach, expect, test, vi } from 'vitest';
import { localPageStorage } from './pageStorage.ts';

afterEach(() => vi.unstubAllGlobals());

test('keeps values and takes what is not JSON for absent', () => {
  const items = new Map<string, string>();
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => items.get(key) ?? null,
    setItem: (key: string, text: string) => items.set(key, text),
    removeItem: (key: string) => items.delete(key),
  });
  expect(localPageStorage.writeJson('a', { b: 1 })).toBe(true);
  expect(localPageStorage.readJson('a')).toEqual({ b: 1 });
  localPageStorage.write('a', '{"b":');
  expect(localPageStorage.readJson('a')).toBeUndefined();
  expect(localPageStorage.remove('a')).toBe(true);
  expect(localPageStorage.read('a')).toBeNull();
});

test.each([
  ['missing', undefined],
  [
    'refusing',
    {
      getItem() {
        throw new Error('denied');
      },
      setItem() {
        throw new Error('full');
      },
    },
  ],
])('reports a %s storage instead of raising', (_, storage) => {
  vi.stubGlobal('localStorage', storage);
  expect(localPageStorage.read('a')).toBeNull();
  expect(localPageStorage.write('a', 'text')).toBe(false);
});
