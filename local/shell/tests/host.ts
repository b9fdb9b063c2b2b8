import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { app, BrowserWindow, ipcMain, session } from 'electron';

const address = process.env.PAGE_ADDRESS ?? '';

/** What happened in the host, for the tests to read. */
const events: unknown[][] = [];
const note = (...event: unknown[]) => void events.push(event);

function open(path: string, options: Electron.BrowserWindowConstructorOptions = {}) {
  const window = new BrowserWindow({
    ...options,
    webPreferences: { preload: join(import.meta.dirname, 'preload.cjs'), additionalArguments: [`--path=${path}`] },
  });
  const { webContents } = window;
  window.once('ready-to-show', () => note('ready-to-show', path, window.isVisible()));
  webContents.setWindowOpenHandler(({ url, postBody }) => {
    note('popup', url.replace(address, ''), Boolean(postBody));
    return { action: 'deny' };
  });
  const decide = (name: string) => (event: Electron.Event<Electron.WebContentsWillRedirectEventParams>) => {
    note(name, event.url.replace(address, ''), event.isMainFrame);
    if (event.url.includes('forbidden')) event.preventDefault();
  };
  webContents.on('will-frame-navigate', decide('navigate'));
  webContents.on('will-redirect', decide('redirect'));
  webContents.on('render-process-gone', (_event, { reason }) => note('gone', reason));
  void window.loadURL(address + path);
  return window;
}

/** Functions that tests run in this process find these there. */
const globals = { events, open };
export type HostGlobals = typeof globals;
Object.assign(globalThis, globals);

ipcMain.handle('echo', (_event, ...values: unknown[]) => values);
ipcMain.handle('fail', () => {
  throw new Error('SOME_CODE');
});
ipcMain.handle('destroy', ({ sender }) => {
  note('destroy', sender.isDestroyed());
  BrowserWindow.fromWebContents(sender)?.destroy();
});
ipcMain.handle('leave', async event => {
  const { senderFrame, sender } = event;
  const seen = [senderFrame?.url.replace(address, ''), senderFrame === sender.mainFrame];
  await sender.loadURL(`${address}elsewhere`);
  note('sender', ...seen, event.senderFrame);
});

async function start() {
  await app.whenReady();
  const { defaultSession } = session;
  const { webRequest } = defaultSession;
  webRequest.onBeforeRequest((_details, answer) => answer({ cancel: true }));
  webRequest.onBeforeRequest(({ url }, answer) => answer({ cancel: url.includes('cancelled') }));
  webRequest.onHeadersReceived(({ responseHeaders, url }, answer) => {
    const policy = url.includes('scriptless') ? { 'Content-Security-Policy': ["script-src 'none'"] } : {};
    answer({ responseHeaders: { ...responseHeaders, 'x-added': ['by the host'], ...policy } });
  });
  defaultSession.setPermissionRequestHandler((_contents, permission, answer) => answer(permission === 'media'));
  defaultSession.setPermissionCheckHandler((_contents, permission) => permission === 'media');
  defaultSession.on('will-download', (_event, item) => {
    note('download', item.getFilename(), item.getMimeType(), item.getURLChain().length, item.hasUserGesture());
    if (item.getFilename().endsWith('.exe')) item.cancel();
  });
  open('first', { width: 640, height: 480, x: 40, y: 30, frame: false });
}

app.on('second-instance', (_event, argv, _folder, data) => note('second-instance', argv.at(-1), data));
app.on('window-all-closed', () => note('window-all-closed'));
app.on('before-quit', () => writeFileSync(join(app.getPath('userData'), 'before-quit'), ''));
if (app.requestSingleInstanceLock({ greeting: 'hello' })) void start();
else app.quit();
