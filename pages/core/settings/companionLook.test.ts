import { afterEach, expect, test, vi } from 'vitest';
import { createCompanionLook } from './companionLook.ts';

afterEach(() => vi.unstubAllGlobals());

test.each([
  ['system', '?type=home', {}],
  ['dark', '?type=home', { themeMode: 'dark' }],
  ['light', '?type=gaming', { themeMode: 'dark' }],
])('a small window with the theme "%s" at %s has the look %j of its own', async (theme, search, look) => {
  const companion = { getPreferences: async () => ({ theme, compactDensity: false }), onSync: () => () => {} };
  vi.stubGlobal('window', { zuvanDesktop: { companion } });
  vi.stubGlobal('location', { search });
  const own = createCompanionLook();
  // Until the host has answered there is none.
  await new Promise(setImmediate);
  expect(own.getSnapshot()).toEqual(look);
});
