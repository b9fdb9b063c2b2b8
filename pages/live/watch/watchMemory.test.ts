import { afterEach, expect, test, vi } from 'vitest';
import { stubLocalStorage } from '#core/storage/sampleStorage.ts';
import {
  readWatchChatOpen,
  readWatchPlayerVolume,
  saveLiveDiscoveryRestore,
  takeLiveDiscoveryRestore,
  writeWatchChatOpen,
  writeWatchPlayerVolume,
} from './watchMemory.ts';

afterEach(() => void vi.unstubAllGlobals());

test.each([
  ['1.5', 1],
  ['-1', 0],
  ['0', 0],
  ['0.3', 0.3],
  ['loud', 0.85],
  ['', 0.85],
])('a stored volume of "%s" is %d', (stored, volume) => {
  stubLocalStorage().items.set('zuvan.live.watch.player-volume.v1', stored);
  expect(readWatchPlayerVolume()).toBe(volume);
});

test('the next stream begins as the last one was left, also where nothing can be stored', () => {
  const storage = stubLocalStorage();
  expect(readWatchChatOpen()).toBe(true);
  writeWatchChatOpen(false);
  writeWatchPlayerVolume(0.5);
  storage.isFull = true;
  writeWatchPlayerVolume(1);
  expect([readWatchChatOpen(), readWatchPlayerVolume()]).toEqual([false, 0.5]);
});

test('Live Now looks once as it did before', () => {
  const items = new Map<string, string>();
  vi.stubGlobal('sessionStorage', {
    getItem: (key: string) => items.get(key) ?? null,
    setItem: (key: string, text: string) => items.set(key, text),
    removeItem: (key: string) => items.delete(key),
  });
  const state = { query: 'chairs', filter: 'all', categoryFilter: 'game', featuredOverrideId: null, scrollTop: 40 };
  saveLiveDiscoveryRestore(state);
  expect([takeLiveDiscoveryRestore(), takeLiveDiscoveryRestore()]).toEqual([state, null]);
  items.set('zuvan.live.discovery.restore.v1', '{"scrollTop":-40,"query":7}');
  expect(takeLiveDiscoveryRestore()).toEqual({
    query: '',
    filter: 'all',
    categoryFilter: null,
    featuredOverrideId: null,
    scrollTop: 0,
  });
});
