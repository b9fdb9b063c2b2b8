/*
 * Imitates the browser's shared storage with a map, so that several settings services can run
 * against the same items in one test.
 */
import type { SettingsPage } from './settingsStore.ts';

/** For tests: pages that share one storage and hear what the others write. */
export function createSampleBrowser() {
  const items = new Map<string, string>();
  const pages: { hear: Parameters<SettingsPage['onStorageChange']>[0] }[] = [];
  return {
    items,
    read: (key: string) => JSON.parse(items.get(key) ?? 'null'),
    openPage(): SettingsPage {
      // Does nothing until the page registers its listener; the object itself tells the pages
      // apart.
      const page = { hear: (_: Parameters<(typeof pages)[0]['hear']>[0]) => {} };
      pages.push(page);
      const storage = {
        getItem: (key: string) => items.get(key) ?? null,
        setItem(key: string, newValue: string) {
          items.set(key, newValue);
          // As in a browser, the writing page isn't told. The others hear at once, so tests
          // needn't wait.
          for (const other of pages) if (other !== page) other.hear({ key, newValue });
        },
        removeItem: (key: string) => items.delete(key),
      };
      return {
        getStorage: () => storage as unknown as Storage,
        onStorageChange(listener) {
          page.hear = listener;
        },
      };
    },
  };
}
