import { app, type BrowserWindow, dialog } from 'electron';
import { DESKTOP_APP_CONFIG, pageAddress } from '../start/appConfig.ts';
import { translateMain } from '../texts/mainLocale.ts';

const retryTime = 1000;

/** Without its page the application is nothing, so it says so and ends. A developer's page server may just be late. */
export async function loadPage(window: BrowserWindow): Promise<void> {
  try {
    await window.loadURL(pageAddress());
  } catch (error) {
    // The page itself may go elsewhere while it loads, such as back to itself.
    if (window.isDestroyed() || (error as { code?: string }).code === 'ERR_ABORTED') return;
    console.error('The page could not be loaded:', error);
    if (!app.isPackaged) {
      const retry = setTimeout(() => void loadPage(window), retryTime);
      window.once('closed', () => clearTimeout(retry));
      return;
    }
    dialog.showErrorBox(DESKTOP_APP_CONFIG.name, translateMain('start.noPage'));
    app.quit();
  }
}
