import { storedAppearance } from './storedAppearance.ts';

// The first frame waits for this script, so it does nothing else.
const root = document.documentElement;
const appearance = storedAppearance({
  read: key => localStorage.getItem(key),
  language: navigator.language,
  prefersDark: globalThis.matchMedia?.('(prefers-color-scheme: dark)').matches ?? false,
});
Object.assign(root.dataset, appearance);
root.lang = appearance.language;
