import type { BrowserWindow } from 'electron';
import { push } from '../exchanges/push.ts';

export const isEnlarged = (window: BrowserWindow): boolean => window.isMaximized() || window.isFullScreen();

export function sendWindowMaximizeState(window: BrowserWindow) {
  if (!window.isDestroyed()) push(window.webContents, 'windowMaximizeStateChanged', isEnlarged(window));
}
