import type { BrowserWindow } from 'electron';
import { pageAddress } from '../start/appConfig.ts';
import type { CompanionWindow } from './companionWindows.ts';

/** What has just been opened goes first, in milliseconds. */
const patience = 1_000;

/**
 * One more window for a conversation, with its page prepared and unseen. The next conversation takes it, and so needn't wait
 * for a page to start.
 */
export function createSpareWindow(build: () => BrowserWindow) {
  let spare: CompanionWindow | undefined;
  let timer: NodeJS.Timeout | undefined;

  function take(): BrowserWindow | undefined {
    const window = spare?.window;
    spare = undefined;
    return window?.isDestroyed() ? undefined : window;
  }

  function prepare(): void {
    timer = undefined;
    const window = build();
    spare = { window, context: { type: 'chat', key: '' }, willShow: false };
    const drop = () => window === spare?.window && take()?.destroy();
    window.webContents.on('render-process-gone', () => setImmediate(drop));
    window.loadURL(pageAddress({ zuvanWindow: 'companion', spare: 'true', type: 'chat' })).catch(drop);
  }

  return {
    take,
    get current() {
      return spare;
    },
    /** Stands ready for as long as it is wanted. */
    keep(isWanted: boolean, wait = patience): void {
      if (isWanted && !spare) timer ??= setTimeout(prepare, wait);
      if (isWanted) return;
      clearTimeout(timer);
      timer = undefined;
      take()?.destroy();
    },
  };
}
