/*
 * Checks how stored values, the browser's language and its light preference combine, including a
 * storage that throws.
 */
import { expect, test } from 'vitest';
import { type AccountBrowser, accountAppearance } from './accountAppearance.ts';

const refuse = () => {
  throw new Error('refused');
};
const storage =
  (locale: string | null, themeMode: string | null): AccountBrowser['read'] =>
  key =>
    ({ 'zuvan.account.locale': locale, 'zuvan.account.theme_mode': themeMode })[key] ?? null;

// ' FR_ca ' comes out as 'fr', while 'ja' and 'sepia' fall back to 'de' and 'system'. A refused
// read ignores prefersLight.
test.each([
  [storage(null, null), true, { lang: 'de', theme: 'light', themeMode: 'system' }],
  [storage(' FR_ca ', 'light'), false, { lang: 'fr', theme: 'light', themeMode: 'light' }],
  [storage('ja', 'sepia'), false, { lang: 'de', theme: 'dark', themeMode: 'system' }],
  [refuse, true, { lang: 'de', theme: 'dark' }],
])('case %#', (read, prefersLight, expected) => {
  expect(accountAppearance({ read, language: 'de-AT', prefersLight })).toEqual(expected);
});
