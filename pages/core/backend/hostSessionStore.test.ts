import { afterEach, expect, test, vi } from 'vitest';
import { hostSessionStore, preloadRememberedSession } from './hostSessionStore.ts';

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('an answer about the sign-in that never comes is asked for again', async () => {
  vi.useFakeTimers();
  const get = vi.fn<() => Promise<string | null>>(async () => 'session');
  get.mockReturnValueOnce(new Promise(() => {}));
  const rememberedAuth = { get, set: vi.fn(), remove: vi.fn() };
  vi.stubGlobal('window', { zuvanDesktop: { rememberedAuth }, location: { search: '' } });
  preloadRememberedSession();
  const store = hostSessionStore(rememberedAuth);
  const read = store.getItem('any');
  await vi.advanceTimersByTimeAsync(2_600);
  expect([await read, await store.getItem('any')]).toEqual(['session', 'session']);
  expect(get).toHaveBeenCalledTimes(3);
});
