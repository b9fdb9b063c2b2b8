import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { app, type BrowserWindow, type WebPreferences } from 'electron';

/** A report that others read: one line of JSON in the run's own folder. */
export function writeReport(name: string, report: object) {
  const folder = app.getPath('userData');
  if (existsSync(folder)) writeFileSync(join(folder, name), `${JSON.stringify(report)}\n`);
}

/** Collects why pages have gone, until it is stopped. */
export function followLostPages() {
  const fatal: string[] = [];
  const note = (_event: unknown, _page: unknown, { reason }: { reason?: string }) =>
    void fatal.push(reason || 'render-process-gone');
  app.on('render-process-gone', note);
  return { fatal, stop: () => app.off('render-process-gone', note) };
}

/** Electron knows it, but doesn't describe it. */
type Described = { getLastWebPreferences?(): WebPreferences | null };

/** What the page was really given. Null when the shell can't tell. */
export function readSecurity({ webContents }: BrowserWindow) {
  const preferences = (webContents as Described).getLastWebPreferences?.();
  if (!preferences) return null;
  const { contextIsolation, nodeIntegration, sandbox, webSecurity, devTools } = preferences;
  return {
    contextIsolation: contextIsolation === true,
    nodeIntegration: nodeIntegration === true,
    sandbox: sandbox === true,
    webSecurity: webSecurity === true,
    devTools: devTools === true,
  };
}

/** A script for pages that was built beside the host. */
export const readPageScript = (name: string): string =>
  readFileSync(join(import.meta.dirname, 'probes', `${name}.js`), 'utf8');

export const describeFault = (error: unknown, length = 180): string =>
  error instanceof Error ? error.message.slice(0, length) : 'unknown';

/** Ends the application a moment later, if whoever started the run wants that. */
export function endWhenAsked(wish: string | undefined, end: () => void) {
  if (wish === '1') setTimeout(end, 200);
}
