import { mkdirSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { pathToFileURL } from 'node:url';
import type { App as ElectronApp } from 'electron';
import { Chromium } from '../chromium/Chromium.ts';
import { bundlePageScripts } from '../contents/pageScripts.ts';
import { record } from '../desktop/records.ts';
import { screen } from '../desktop/screen.ts';
import type { ElectronPart } from '../ElectronPart.ts';
import { KnownEvents } from '../KnownEvents.ts';
import { nameGaps } from '../namedGaps.ts';
import { defaultSession } from '../network/Session.ts';
import { preventableEvent } from '../preventableEvent.ts';
import { openWindows } from '../windows/openWindows.ts';
import { applicationPackage } from './applicationPackage.ts';
import { getPath, setPath } from './applicationPaths.ts';
import { chromiumSwitches, commandLine } from './commandLine.ts';
import { getLoginItemSettings, setLoginItemSettings } from './loginItem.ts';
import { SingleInstance } from './singleInstance.ts';

type PathName = Parameters<ElectronApp['getPath']>[0] | 'appData';

const events = [
  'ready',
  'will-finish-launching',
  'window-all-closed',
  'before-quit',
  'will-quit',
  'quit',
  'activate',
  'second-instance',
  'open-url',
  'browser-window-created',
  'render-process-gone',
  'child-process-gone',
];

class App extends KnownEvents implements ElectronPart<ElectronApp, 'commandLine'> {
  readonly commandLine = commandLine;
  readonly isPackaged = process.env.SHELL_PACKAGED === '1';
  name = applicationPackage.name;
  chromium: Chromium | undefined;
  #quitting = false;
  #instance = new SingleInstance();

  constructor() {
    super('app', events);
  }

  /** As in Electron, the application is ready only once its entry script has run to its end. */
  async start() {
    await import(pathToFileURL(resolve(process.argv[1] ?? '')).href);
    if (this.#quitting) return;
    const userData = this.getPath('userData');
    mkdirSync(userData, { recursive: true });
    void bundlePageScripts();
    const chromium = await Chromium.start(join(userData, 'Chromium'), chromiumSwitches(), (code, signal) =>
      this.#browserEnded(signal ?? code),
    );
    await Promise.all([screen.look(chromium), defaultSession.begin(chromium, userData)]);
    Object.assign(process.versions, { chrome: chromium.version });
    this.chromium = chromium;
    this.emit('will-finish-launching');
    this.emit('ready', {}, {});
  }

  isReady() {
    return this.chromium !== undefined;
  }

  whenReady(): Promise<void> {
    return this.isReady() ? Promise.resolve() : new Promise(ready => this.once('ready', () => ready()));
  }

  getName() {
    return this.name;
  }

  setName(name: string) {
    this.name = name;
  }

  getVersion() {
    return applicationPackage.version;
  }

  getAppPath() {
    return applicationPackage.folder;
  }

  getPath(name: PathName) {
    return getPath(name, this.name);
  }

  setPath(name: string, path: string) {
    setPath(name, path);
  }

  setAppUserModelId(id: string) {
    record('app.setAppUserModelId', id);
  }

  setAsDefaultProtocolClient(protocol: string, path?: string, parameters?: string[]) {
    record('app.setAsDefaultProtocolClient', protocol, path, parameters);
    return true;
  }

  getLoginItemSettings = getLoginItemSettings;
  setLoginItemSettings = setLoginItemSettings;

  requestSingleInstanceLock(additionalData?: Record<string, unknown>) {
    const launch = { argv: process.argv, workingDirectory: process.cwd(), additionalData };
    return this.#instance.request(this.getPath('userData'), launch, async later => {
      await this.whenReady();
      this.emit('second-instance', {}, later.argv, later.workingDirectory, later.additionalData);
    });
  }

  quit() {
    if (this.#quitting) return;
    const event = preventableEvent({});
    this.emit('before-quit', event);
    if (event.defaultPrevented) return;
    this.#quitting = true;
    if (!openWindows.size) this.#finish();
    for (const window of openWindows) window.close();
  }

  /** Ends at once, without asking anybody. */
  exit(code = 0) {
    this.#quitting = true;
    this.emit('quit', {}, code);
    this.#instance.release();
    if (!this.chromium) process.exit(code);
    void this.chromium.close().then(() => process.exit(code));
  }

  /** A window that stays open ends the quitting. */
  windowStays() {
    this.#quitting = false;
  }

  windowClosed() {
    if (openWindows.size) return;
    if (this.#quitting) this.#finish();
    else if (this.listenerCount('window-all-closed')) this.emit('window-all-closed');
    else this.quit();
  }

  #finish() {
    const event = preventableEvent({});
    this.emit('will-quit', event);
    if (event.defaultPrevented) this.#quitting = false;
    else setImmediate(() => this.exit());
  }

  #browserEnded(how: string | number | null) {
    if (this.#quitting) return;
    console.error(`Chromium has ended unexpectedly: ${how}.`);
    process.exit(70);
  }
}
nameGaps('app', App.prototype);

export const app = new App();
