/** For tests: takes a page away as when the application ends without a word. What lies on the device stays there. */
export function endSuddenly(unmount: () => void): void {
  const stored = Object.entries(localStorage);
  unmount();
  for (const [key, text] of stored) localStorage.setItem(key, text);
}
