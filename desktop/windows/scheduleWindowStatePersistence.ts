import type { BrowserWindow } from 'electron';

/** Saves where a window is once it rests after a change, and at once when it closes or the session ends. */
export function scheduleWindowStatePersistence(window: BrowserWindow, save: () => void, quietTime = 350) {
  let windowStateSaveTimer: NodeJS.Timeout | undefined;
  const saveNow = () => {
    clearTimeout(windowStateSaveTimer);
    save();
  };
  const saveLater = () => {
    clearTimeout(windowStateSaveTimer);
    windowStateSaveTimer = setTimeout(save, quietTime);
  };
  window.on('maximize', saveLater);
  window.on('unmaximize', saveLater);
  window.on('resize', saveLater);
  window.on('move', saveLater);
  window.on('close', saveNow);
  window.on('session-end', saveNow);
  window.on('closed', () => clearTimeout(windowStateSaveTimer));
}
