import type { BrowserWindow } from 'electron';

/**
 * Whoever shuts Windows down ends the process without the events of an ordinary end, and as soon as this one is over. The
 * page lives in another process: it gets the time to write down that it has not crashed.
 */
export function endWithSession(window: BrowserWindow, patience = 500) {
  window.on('session-end', () => {
    window.webContents.close({ waitForBeforeUnload: true });
    Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, patience);
  });
}
