import { app, type WebPreferences } from 'electron';
import { preloadScript } from '../start/appConfig.ts';

/** What every window of the application holds its page to. */
export const pagePreferences: WebPreferences = {
  preload: preloadScript,
  sandbox: true,
  contextIsolation: true,
  nodeIntegration: false,
  nodeIntegrationInSubFrames: false,
  webSecurity: true,
  allowRunningInsecureContent: false,
  webviewTag: false,
  devTools: !app.isPackaged,
};
