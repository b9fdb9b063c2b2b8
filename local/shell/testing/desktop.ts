import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import type { Protocol } from 'devtools-protocol/types/protocol.js';
import { app } from '../application/app.ts';
import { clipboard } from '../desktop/clipboard.ts';
import { answerDialog } from '../desktop/dialog.ts';
import { shortcuts } from '../desktop/globalShortcut.ts';
import type { Menu, MenuItem } from '../desktop/Menu.ts';
import { Notification } from '../desktop/Notification.ts';
import { powerMonitor } from '../desktop/power.ts';
import { recorded } from '../desktop/records.ts';
import { screen } from '../desktop/screen.ts';
import { Tray } from '../desktop/Tray.ts';
import { preventableEvent } from '../preventableEvent.ts';
import { openWindows } from '../windows/openWindows.ts';

interface MenuEntry {
  label: string;
  checked: boolean;
  enabled: boolean;
  submenu: MenuEntry[];
}

const entries = (menu: Menu | null | undefined): MenuEntry[] =>
  (menu?.items ?? []).map(({ label, checked, enabled, submenu }) => ({
    label,
    checked,
    enabled,
    submenu: entries(submenu),
  }));

const allItems = (menu: Menu | null | undefined): MenuItem[] =>
  (menu?.items ?? []).flatMap(item => [item, ...allItems(item.submenu)]);

function found<T>(thing: T | undefined, name: string): T {
  if (thing === undefined) throw new Error(`There is no ${name}.`);
  return thing;
}

const trayIcon = () => found([...Tray.shown][0], 'icon in the tray');

async function changeDisplays(change: (chromium: NonNullable<typeof app.chromium>) => Promise<unknown>) {
  await app.whenReady();
  const chromium = found(app.chromium, 'browser');
  await change(chromium);
  await screen.look(chromium);
}

/** What a person would see and do on the desktop around the application, for tests. */
export const desktop = {
  /** What the host asked of the desktop through a member such as `shell.openExternal`: its parameters, call by call. */
  recorded,
  answerDialog,
  readClipboard: () => clipboard.readText(),
  copyText: (text: string) => clipboard.writeText(text),

  windows: () =>
    [...openWindows].map(window => ({
      title: window.getTitle(),
      url: window.webContents.getURL(),
      bounds: window.getBounds(),
      visible: window.isVisible(),
      minimized: window.isMinimized(),
      maximized: window.isMaximized(),
      fullScreen: window.isFullScreen(),
      focused: window.isFocused(),
      ...window.looks,
    })),

  /** Nothing when no icon is in the tray. */
  tray: () =>
    [...Tray.shown].map(({ toolTip, image, menu }) => ({ toolTip, blank: image.isEmpty(), menu: entries(menu) }))[0],
  clickTray: () => void trayIcon().emit('click', {}),
  clickTrayItem(label: string) {
    found(
      allItems(trayIcon().menu).find(item => item.label === label),
      `tray item "${label}"`,
    ).click();
  },

  notifications: () => [...Notification.shown].map(({ title, body, silent }) => ({ title, body, silent })),
  clickNotification(title: string) {
    const notification = found(
      [...Notification.shown].find(shown => shown.title === title),
      `notification "${title}"`,
    );
    notification.emit('click', {});
    notification.close();
  },

  pressShortcut: (accelerator: string) => found(shortcuts.get(accelerator), `shortcut ${accelerator}`)(),
  suspend: () => void powerMonitor.emit('suspend'),
  resume: () => void powerMonitor.emit('resume'),
  /** As Windows does it: the windows hear of it, but nobody is asked and no `before-quit` comes. */
  logOff() {
    for (const window of openWindows) window.emit('session-end', { reasons: ['logoff'] });
    setImmediate(() => process.exit());
  },
  /** As macOS does it: first the news, then every application is told to quit. */
  shutDown() {
    powerMonitor.emit('shutdown', preventableEvent({}));
    app.quit();
  },
  openUrl: (url: string) => void app.emit('open-url', { preventDefault() {} }, url),
  /** Only without a real display. */
  addDisplay: (display: Protocol.Emulation.AddScreenRequest) => changeDisplays(chromium => chromium.addScreen(display)),
  /** The one that came last. */
  unplugDisplay: () => changeDisplays(chromium => chromium.removeScreen(`${screen.getAllDisplays().at(-1)?.id}`)),

  /** Runs a function's text in the host, once it's ready, with the `electron` module as its first parameter. */
  async evaluate(code: string, ...parameters: unknown[]): Promise<unknown> {
    await app.whenReady();
    const electron = await import('../electron.ts');
    return new Function('parameters', `return (${code})(...parameters)`)([electron, ...parameters]);
  },

  /** Where the browser's own protocol can be reached. */
  async debuggerAddress(): Promise<string> {
    await app.whenReady();
    const file = join(app.getPath('userData'), 'Chromium', 'DevToolsActivePort');
    for (;;) {
      // It appears after the browser, and is empty at first.
      const [port, path] = existsSync(file) ? readFileSync(file, 'utf8').split('\n') : [];
      if (path) return `ws://127.0.0.1:${port}${path}`;
      await wait(10);
    }
  },
};

export type Desktop = typeof desktop;
