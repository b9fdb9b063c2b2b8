import type { BrowserWindowConstructorOptions, BrowserWindow as ElectronWindow, LoadFileOptions } from 'electron';
import { app } from '../application/app.ts';
import { WebContents } from '../contents/WebContents.ts';
import { markDestroyed } from '../destroyedObject.ts';
import type { ElectronPart } from '../ElectronPart.ts';
import { nameGaps } from '../namedGaps.ts';
import { preventableEvent } from '../preventableEvent.ts';
import { openWindows } from './openWindows.ts';
import { PlacedWindow } from './PlacedWindow.ts';
import { refuseUnknownOptions } from './refuseUnknownOptions.ts';

/** Only tests can see these here. */
interface Looks {
  alwaysOnTop: boolean | string;
  contentProtection: boolean;
  ignoreMouseEvents: boolean;
  opacity: number;
  visibleOnAllWorkspaces: boolean;
}

/** Without a window manager every page believes that it has the focus, so the shell decides. */
const managed = Boolean(process.env.DISPLAY);

function toColor(hex: string) {
  const [r = 255, g = 255, b = 255] = (hex.match(/[0-9a-f]{2}/gi) ?? []).map(part => Number.parseInt(part, 16));
  return { r, g, b };
}

let count = 0;

export class BrowserWindow extends PlacedWindow implements ElectronPart<ElectronWindow, 'webContents'> {
  readonly id = ++count;
  readonly looks: Looks;
  #options: BrowserWindowConstructorOptions;
  #contents: WebContents;
  #focused = false;

  static getAllWindows = () => [...openWindows];
  static getFocusedWindow = () => [...openWindows].find(window => window.isFocused()) ?? null;
  static fromId = (id: number) => [...openWindows].find(window => window.id === id) ?? null;
  static fromWebContents = (contents: WebContents) =>
    [...openWindows].find(window => window.#contents === contents) ?? null;

  constructor(options: BrowserWindowConstructorOptions = {}) {
    if (!app.chromium) throw new Error('Cannot create BrowserWindow before app is ready');
    refuseUnknownOptions(options);
    super(app.chromium, options);
    const { alwaysOnTop = false, opacity = 1, webPreferences = {} } = options;
    this.#options = options;
    this.looks = {
      alwaysOnTop,
      opacity,
      contentProtection: false,
      ignoreMouseEvents: false,
      visibleOnAllWorkspaces: false,
    };
    this.#contents = new WebContents(app.chromium, this.page, webPreferences, {
      getBounds: () => this.getBounds(),
      whileUncovered: take => this.whileUncovered(take),
      mayClose: () => this.#mayClose(),
      windowFocused: focused => this.#focus(focused),
      pageFullScreen: fullScreen => this.setFullScreen(fullScreen),
      pageWantsToClose: () => this.close(),
    });
    this.#contents.once('dom-ready', () => this.emit('ready-to-show'));
    this.#contents.once('destroyed', () => this.#end());
    this.#contents.on('render-process-gone', (event, details) => {
      app.emit('render-process-gone', event, this.#contents, details);
    });
    if (options.transparent) void this.#contents.view.setBackground({ r: 0, g: 0, b: 0, a: 0 });
    else if (options.backgroundColor) void this.#contents.view.setBackground(toColor(options.backgroundColor));
    for (const event of ['resize', 'maximize', 'unmaximize', 'enter-full-screen', 'leave-full-screen']) {
      this.on(event, () => this.#contents.view.resize(this.getBounds()));
    }
    openWindows.add(this);
    app.emit('browser-window-created', {}, this);
    if (this.isVisible()) this.focus();
  }

  get webContents() {
    return this.#contents;
  }

  loadURL(url: string) {
    return this.#contents.loadURL(url);
  }

  loadFile(file: string, options?: LoadFileOptions) {
    return this.#contents.loadFile(file, options);
  }

  show() {
    this.showInactive();
    this.focus();
  }

  focus() {
    if (this.#options.focusable === false) return;
    void this.#contents.view.raise();
    if (managed) return;
    for (const window of openWindows) window.#focus(window === this);
  }

  isFocused() {
    return this.#focused && this.isVisible();
  }

  isMaximizable() {
    return this.#options.maximizable !== false && this.#options.resizable !== false;
  }

  close() {
    if (this.#mayClose()) setImmediate(() => this.#end());
  }

  isDestroyed() {
    return !openWindows.has(this);
  }

  destroy() {
    this.#end();
  }

  setAlwaysOnTop(alwaysOnTop: boolean, level = 'floating') {
    this.looks.alwaysOnTop = alwaysOnTop && level;
  }

  setContentProtection(enable: boolean) {
    this.looks.contentProtection = enable;
  }

  setIgnoreMouseEvents(ignore: boolean) {
    this.looks.ignoreMouseEvents = ignore;
  }

  setOpacity(opacity: number) {
    this.looks.opacity = opacity;
  }

  setVisibleOnAllWorkspaces(visible: boolean) {
    this.looks.visibleOnAllWorkspaces = visible;
  }

  getTitle() {
    return this.#options.title ?? app.getName();
  }

  /** Windows have no menu bar here. */
  setMenuBarVisibility(_visible: boolean) {}

  #end() {
    if (!openWindows.delete(this)) return;
    if (!this.#contents.isDestroyed()) this.#contents.destroy();
    this.emit('closed');
    markDestroyed(this);
    app.windowClosed();
  }

  #mayClose(): boolean {
    const event = preventableEvent({});
    this.emit('close', event);
    if (event.defaultPrevented) app.windowStays();
    return !event.defaultPrevented;
  }

  #focus(focused: boolean) {
    if (this.#focused === focused) return;
    this.#focused = focused;
    this.emit(focused ? 'focus' : 'blur');
  }
}
nameGaps('BrowserWindow', BrowserWindow.prototype);
