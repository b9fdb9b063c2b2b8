import { appendFileSync } from 'node:fs';
import { join } from 'node:path';
import { app, BrowserWindow, ipcMain } from 'electron';

const address = process.env.PAGE_ADDRESS ?? '';

/** Tests read here what happened in the host. */
const events: unknown[][] = [];
Object.assign(globalThis, { events, open });

function open(path: string, options: Electron.BrowserWindowConstructorOptions = {}) {
  const window = new BrowserWindow({
    ...options,
    webPreferences: { preload: join(import.meta.dirname, 'preload.cjs'), additionalArguments: [`--path=${path}`] },
  });
  const { webContents } = window;
  webContents.setWindowOpenHandler(({ url, frameName, postBody }) => {
    events.push(['popup', url, frameName, Boolean(postBody)]);
    return { action: 'deny' };
  });
  for (const name of ['will-frame-navigate', 'will-redirect'] as const) {
    webContents.on(name as 'will-redirect', event => {
      events.push([name, event.url, event.isMainFrame]);
      if (event.url.includes('forbidden')) event.preventDefault();
    });
  }
  void window.loadURL(address + path);
  return window;
}

ipcMain.handle('echo', (_event, ...values: unknown[]) => values);
ipcMain.handle('fail', () => {
  throw new Error('SOME_CODE');
});
ipcMain.handle('sender', async event => {
  const before = event.senderFrame;
  const same = before === event.sender.mainFrame && BrowserWindow.fromWebContents(event.sender)?.isVisible();
  await event.sender.loadURL(`${address}elsewhere`);
  return [before?.url, same, event.senderFrame];
});

if (app.requestSingleInstanceLock({ greeting: 'hello' })) {
  app.on('second-instance', (_event, argv, _folder, data) => events.push(['second-instance', argv.at(-1), data]));
  app.on('window-all-closed', () => events.push(['window-all-closed']));
  app.on('will-quit', () => appendFileSync(join(app.getPath('userData'), 'farewell'), 'bye'));
  void app.whenReady().then(() => open('first', { width: 640, height: 480, x: 40, y: 30, frame: false }));
} else {
  app.quit();
}
