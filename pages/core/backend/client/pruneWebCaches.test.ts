import { afterEach, expect, test, vi } from 'vitest';
import { pruneWebCaches } from './pruneWebCaches.ts';

afterEach(() => vi.unstubAllGlobals());

test('a sign-out leaves only the files of the application in the offline caches', async () => {
  const app = 'https://app.example';
  const entries: Record<string, string[]> = {
    'app-precache-v2': [`${app}/assets/index-4fGh_8a-.js`, `${app}/favicon.ico`, `${app}/assets/index.js`],
    'app-runtime': [`${app}/rest/v1/messages`, 'https://other.example/favicon.ico'],
    elsewhere: [`${app}/kept`],
  };
  vi.stubGlobal('location', { origin: app });
  vi.stubGlobal('caches', {
    keys: async () => Object.keys(entries),
    open: async (name: string) => ({
      keys: async () => entries[name]?.map(url => ({ url })),
      delete: async ({ url }: { url: string }) => {
        entries[name] = (entries[name] ?? []).filter(entry => entry !== url);
      },
    }),
  });
  await pruneWebCaches();
  expect(entries).toEqual({
    'app-precache-v2': [`${app}/assets/index-4fGh_8a-.js`, `${app}/favicon.ico`],
    'app-runtime': [],
    elsewhere: [`${app}/kept`],
  });
});
