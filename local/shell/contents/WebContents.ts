import { readFileSync } from 'node:fs';
import { resolve } from 'node:path';
import { pathToFileURL } from 'node:url';
import type { Protocol } from 'devtools-protocol/types/protocol.js';
import type { KeyboardInputEvent, LoadFileOptions, Rectangle, WebPreferences } from 'electron';
import { applicationPackage } from '../application/applicationPackage.ts';
import type { Chromium, ChromiumPage } from '../chromium/Chromium.ts';
import { markDestroyed } from '../destroyedObject.ts';
import { KnownEvents } from '../KnownEvents.ts';
import { nameGaps } from '../namedGaps.ts';
import { defaultSession } from '../network/Session.ts';
import { armPage } from './armPage.ts';
import { describeKey } from './describeKey.ts';
import { followConsole } from './followConsole.ts';
import { PageFrames } from './PageFrames.ts';
import { type MessageReceiver, PageMessenger } from './PageMessenger.ts';
import { PageNavigation } from './PageNavigation.ts';
import { PageView } from './PageView.ts';
import { PopupGate, type WindowOpenHandler } from './PopupGate.ts';
import type { WebFrameMain } from './WebFrameMain.ts';

const events = [
  'did-start-navigation',
  'will-frame-navigate',
  'will-navigate',
  'will-redirect',
  'did-navigate',
  'did-navigate-in-page',
  'dom-ready',
  'did-finish-load',
  'did-fail-load',
  'did-stop-loading',
  'preload-error',
  'render-process-gone',
  'console-message',
  'destroyed',
  // These never come: no page here can hold another, and Chromium has a menu of its own where Electron shows none.
  'will-attach-webview',
  'context-menu',
];

let count = 0;

/** What its window does for a page. */
export interface PageHolder {
  whileUncovered<T>(take: () => Promise<T>): Promise<T>;
  getBounds(): Rectangle;
  /** The window manager wants to close the window. */
  mayClose(): boolean;
  windowFocused(focused: boolean): void;
  pageFullScreen(fullScreen: boolean): void;
  pageWantsToClose(): void;
}

export class WebContents extends KnownEvents {
  readonly id = ++count;
  readonly session = defaultSession;
  readonly frames = new PageFrames(this.id);
  readonly page: Promise<ChromiumPage>;
  readonly view: PageView;
  #chromium: Chromium;
  #holder: PageHolder;
  #navigation = new PageNavigation(this, this.frames);
  #messenger: PageMessenger;
  #popups: PopupGate;
  #destroyed = false;
  #crashed = false;
  #throttling = true;
  #preloadPath = '';
  #preferences: WebPreferences;
  #blobTypes = new Map<string, string>();

  constructor(chromium: Chromium, page: Promise<ChromiumPage>, preferences: WebPreferences, holder: PageHolder) {
    super('webContents', events);
    this.#chromium = chromium;
    this.#holder = holder;
    this.#preferences = preferences;
    this.#messenger = new PageMessenger(this.frames, this, {
      askPermission: (frame, permission, details) => this.#askPermission(frame, permission, details),
      receive: message => this.#receive(message),
    });
    this.#popups = new PopupGate(targetId => chromium.closePage(targetId));
    this.page = page.then(async opened => {
      await this.#begin(opened, preferences);
      return opened;
    });
    this.view = new PageView(this.page);
    defaultSession.contents.add(this);
  }

  get mainFrame() {
    return this.frames.main;
  }

  getURL() {
    return this.frames.main.url;
  }

  getUserAgent() {
    return this.#chromium.userAgent;
  }

  isDestroyed() {
    return this.#destroyed;
  }

  isCrashed() {
    return this.#crashed;
  }

  isLoadingMainFrame() {
    return this.#navigation.isLoading;
  }

  getBackgroundThrottling() {
    return this.#throttling;
  }

  /** Kept only: Chromium runs without throttling here. */
  setBackgroundThrottling(allowed: boolean) {
    this.#throttling = allowed;
  }

  getLastWebPreferences() {
    return this.#preferences;
  }

  isDevToolsOpened() {
    return false;
  }

  focus() {
    void this.view.raise();
  }

  sendInputEvent(event: KeyboardInputEvent) {
    void this.page.then(({ session }) => session.post('Input.dispatchKeyEvent', describeKey(event)));
  }

  setWindowOpenHandler(handler: WindowOpenHandler) {
    this.#popups.handler = handler;
  }

  /** Answers as Electron does: also a load that nobody waits for may fail. */
  loadURL(url: string): Promise<void> {
    const loaded = this.page.then(({ session }) => this.#navigation.load(session, url));
    loaded.catch(() => {});
    return loaded;
  }

  loadFile(file: string, { query, search, hash }: LoadFileOptions = {}): Promise<void> {
    const url = pathToFileURL(resolve(applicationPackage.folder, file));
    if (query) url.search = new URLSearchParams(query).toString();
    if (search) url.search = search;
    if (hash) url.hash = hash;
    return this.loadURL(url.href);
  }

  reload() {
    this.#crashed = false;
    void this.page.then(({ session }) => this.#navigation.reload(session));
  }

  setZoomFactor(factor: number) {
    void this.view.zoom(factor, this.#holder.getBounds());
  }

  send(channel: string, ...parameters: unknown[]) {
    this.#messenger.push(channel, parameters);
  }

  async executeJavaScript(code: string, userGesture = false): Promise<unknown> {
    const { session } = await this.page;
    if (!this.getURL() || this.isLoadingMainFrame()) {
      await new Promise<void>(done => this.once('did-stop-loading', done));
    }
    const { result, exceptionDetails } = await session.send('Runtime.evaluate', {
      expression: code,
      awaitPromise: true,
      returnByValue: true,
      userGesture,
    });
    if (exceptionDetails) throw new Error(exceptionDetails.exception?.description ?? exceptionDetails.text);
    return result.value;
  }

  capturePage(part?: Rectangle) {
    return this.#holder.whileUncovered(() => this.view.capture(part));
  }

  /** The page hears of it first, as of every end. */
  close() {
    this.destroy();
  }

  destroy() {
    this.#destroyed = true;
    defaultSession.contents.delete(this);
    this.#navigation.abandon('ERR_FAILED');
    void this.page.then(({ targetId }) => this.#chromium.closePage(targetId));
    this.emit('destroyed', {});
    markDestroyed(this);
  }

  /** What a download can't tell about itself. */
  async describeDownload(url: string): Promise<{ userGesture: boolean; mimeType?: string }> {
    const { session } = await this.page;
    // A page that goes to an address has used its gesture up by now.
    const gesture = url.startsWith('blob:') ? 'isActive' : 'hasBeenActive';
    const { result } = await session.send('Runtime.evaluate', { expression: `navigator.userActivation.${gesture}` });
    const mimeType = this.#blobTypes.get(url);
    return { userGesture: result.value === true, ...(mimeType !== undefined && { mimeType }) };
  }

  async #begin(page: ChromiumPage, { preload, additionalArguments = [] }: WebPreferences) {
    const { session, targetId } = page;
    page.onPopup = popup => this.#popups.add(popup);
    page.onClose = () => this.#destroyed || this.destroy();
    this.frames.follow(session, targetId);
    this.#navigation.follow(session);
    session.on('Page.windowOpen', wish => this.#popups.ask(wish));
    session.on('Page.javascriptDialogOpening', ({ type }) => {
      const accept = type === 'beforeunload' ? this.#navigation.isLeaving || this.#holder.mayClose() : type === 'alert';
      session.post('Page.handleJavaScriptDialog', { accept });
    });
    session.on('Inspector.targetCrashed', () => {
      this.#crashed = true;
      this.emit('render-process-gone', {}, { reason: 'crashed', exitCode: 139 });
    });
    const requester = {
      id: this.id,
      mayNavigate: (request: Protocol.Fetch.RequestPausedEvent) => this.#navigation.mayNavigate(request),
      isMainFrame: (frameId: string) => frameId === targetId,
    };
    followConsole(session, this);
    await this.#messenger.follow(session);
    await armPage(this.#chromium, page, requester, this.#readPreload(preload), additionalArguments);
  }

  #readPreload(path = ''): string {
    this.#preloadPath = path;
    try {
      return path && readFileSync(path, 'utf8');
    } catch (error) {
      this.emit('preload-error', {}, path, error);
      return '';
    }
  }

  #receive(message: Parameters<MessageReceiver['receive']>[0]) {
    if (message.kind === 'preload-error') this.emit('preload-error', {}, this.#preloadPath, message.error);
    else if (message.kind === 'blob') this.#blobTypes.set(message.url, message.type);
    else if (message.kind === 'full-screen') this.#holder.pageFullScreen(message.entered);
    else if (message.kind === 'close') this.#holder.pageWantsToClose();
    else this.#holder.windowFocused(message.focused);
  }

  #askPermission(frame: WebFrameMain, permission: string, details: { permission?: string }): unknown {
    const { permissions } = defaultSession;
    if (permission === 'check') return permissions.check(this, details.permission ?? '', frame);
    return permissions.request(this, permission, frame, details);
  }
}
nameGaps('webContents', WebContents.prototype);
