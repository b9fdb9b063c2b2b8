import type { BrowserWindow } from 'electron';

/** Saves where a window is once it rests after a change, and at once when it closes or the session ends. */
export function scheduleWindowStatePersistence(window: BrowserWindow, save: () => void, quietTime = 350) {
  let pending: NodeJS.Timeout | undefined;
  const saveNow = () => {
    clearTimeout(pending);
    save();
  };
  const saveLater = () => {
    clearTimeout(pending);
    pending = setTimeout(save, quietTime);
  };
  window.on('maximize', saveLater);
  window.on('unmaximize', saveLater);
  window.on('resize', saveLater);
  window.on('move', saveLater);
  window.on('close', saveNow);
  window.on('session-end', saveNow);
  window.on('closed', () => clearTimeout(pending));
}
