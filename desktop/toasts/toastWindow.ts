import {
  BrowserWindow,
  type BrowserWindowConstructorOptions,
  type Display,
  type IpcMainInvokeEvent,
  type Size,
} from 'electron';
import { isLocalToastDocument, lockLocalToastNavigation } from '../guards/toastDocument.ts';
import { isTrustedDesktopTopFrame } from '../guards/topFrame.ts';
import { pagePreferences } from '../windows/pagePreferences.ts';

const distanceToEdge = 20;

/** A small window over all other programs, also over those in full screen. Its role decides what its page may answer. */
export function buildToastWindow(role: string, options: BrowserWindowConstructorOptions): BrowserWindow {
  const window = new BrowserWindow({
    ...options,
    show: false,
    frame: false,
    transparent: true,
    resizable: false,
    maximizable: false,
    minimizable: false,
    fullscreenable: false,
    skipTaskbar: true,
    alwaysOnTop: true,
    hasShadow: false,
    // A new document must not take the keyboard from what the person is typing in.
    webPreferences: { ...pagePreferences, focusOnNavigation: false, additionalArguments: [role] },
  });
  lockLocalToastNavigation(window.webContents);
  window.setAlwaysOnTop(true, 'screen-saver');
  window.setVisibleOnAllWorkspaces(true, { visibleOnFullScreen: true });
  return window;
}

/** `taken` is how much of the corner's width another card has. */
export function placeInCorner(window: BrowserWindow, { workArea }: Display, { width, height }: Size, taken = 0) {
  const x = Math.round(workArea.x + workArea.width - width - taken - distanceToEdge);
  const y = Math.round(workArea.y + workArea.height - height - distanceToEdge);
  window.setBounds({ x, y, width, height });
}

export const isSentByToast = (event: IpcMainInvokeEvent, window: BrowserWindow | null | undefined): boolean =>
  event.sender === window?.webContents && isTrustedDesktopTopFrame(event, isLocalToastDocument);
