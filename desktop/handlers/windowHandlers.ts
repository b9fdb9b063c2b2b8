import type { BrowserWindow } from 'electron';
import { type Handlers, Refusal } from '../exchanges/handlers.ts';
import { isEnlarged, sendWindowMaximizeState } from '../windows/maximizeState.ts';

/** What a page draws itself, as its window has no frame: the title bar's buttons, and the size of everything. */
export const windowHandlers: Handlers<'windowControl' | 'windowIsMaximized' | 'appearanceSetInterfaceScale'> = {
  windowControl(caller, action) {
    const window = living(caller.window);
    if (action === 'minimize') window.minimize();
    if (action === 'maximize') {
      if (window.isMaximized()) window.unmaximize();
      else if (window.isMaximizable()) window.maximize();
      sendWindowMaximizeState(window);
    }
    const maximized = isEnlarged(window);
    if (action === 'close') window.close();
    return { action, maximized };
  },

  windowIsMaximized: caller => ({ maximized: isEnlarged(living(caller.window)) }),

  appearanceSetInterfaceScale(caller, scale) {
    living(caller.window).webContents.setZoomFactor(scale);
    return { scale };
  },
};

function living(window: BrowserWindow | null): BrowserWindow {
  if (!window || window.isDestroyed()) throw new Refusal('WINDOW_NOT_FOUND');
  return window;
}
