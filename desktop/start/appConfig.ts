import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { app } from 'electron';
import { type DesktopDocument, isTrustedDesktopDocument } from '../guards/trustedDocument.ts';

export const DESKTOP_APP_CONFIG = Object.freeze({
  name: 'Corvela',
  appId: 'com.zuvan.desktop',
  window: Object.freeze({
    defaultWidth: 1440,
    defaultHeight: 900,
    minWidth: 1100,
    minHeight: 700,
    backgroundColor: '#e8eef4',
  }),
});

/** Where a development build finds its pages. */
const DEV_SERVER_URL = process.env.PAGE_ADDRESS || 'http://127.0.0.1:5173/';

export const appDocument: DesktopDocument = app.isPackaged
  ? { packagedFile: join(app.getAppPath(), 'dist/index.html') }
  : { developmentUrl: DEV_SERVER_URL };

/** The document's address. A query tells its page what kind of window it is in. */
export function pageAddress(query: Record<string, string> = {}): string {
  const url =
    'packagedFile' in appDocument ? pathToFileURL(appDocument.packagedFile) : new URL(appDocument.developmentUrl);
  for (const [name, value] of Object.entries(query)) url.searchParams.set(name, value);
  return url.href;
}

export const isTrustedAppUrl = (url: string): boolean => isTrustedDesktopDocument(url, appDocument);

const isWindows = process.platform === 'win32';

export const brandIcon = (name: 'app-icon' | 'tray-icon' | 'tray-icon-light'): string =>
  join(app.getAppPath(), 'assets/brand', `${name}.${isWindows ? 'ico' : 'png'}`);

export const APP_ICON_PATH = brandIcon('app-icon');

/** The host's scripts lie side by side in one folder. */
export const preloadScript = join(import.meta.dirname, 'preload.cjs');
