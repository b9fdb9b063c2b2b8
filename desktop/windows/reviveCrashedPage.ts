import type { BrowserWindow } from 'electron';

/** Between two recoveries, in milliseconds: a page that breaks down at once would keep the machine busy without end. */
const recoveryPause = 60_000;

/** Loads a page again that has broken down: it draws all that its window has, also the buttons to close it. */
export function reviveCrashedPage(window: BrowserWindow) {
  let lastRecovery = Number.NEGATIVE_INFINITY;
  window.webContents.on('render-process-gone', () => {
    const now = performance.now();
    const wait = Math.max(0, lastRecovery + recoveryPause - now);
    lastRecovery = now + wait;
    // Never within the event itself: that could take the host down as well.
    setTimeout(() => window.isDestroyed() || window.webContents.reload(), wait);
  });
}
