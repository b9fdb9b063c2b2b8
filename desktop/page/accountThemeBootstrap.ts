/*
 * Puts the account's language and theme on the root element as soon as the script runs.
 */
import { accountAppearance } from './accountAppearance.ts';

const root = document.documentElement;
const { lang, theme, themeMode } = accountAppearance({
  read: key => localStorage.getItem(key),
  language: navigator.language,
  prefersLight: globalThis.matchMedia?.('(prefers-color-scheme: light)').matches ?? false,
});
root.lang = lang;
root.dataset.theme = theme;
// themeMode is missing when storage refused to be read.
if (themeMode) {
  root.dataset.themeMode = themeMode;
  root.style.colorScheme = theme;
}
