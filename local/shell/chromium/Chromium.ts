import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, mkdirSync, readlinkSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Readable, Writable } from 'node:stream';
import { setTimeout as wait } from 'node:timers/promises';
import type { Protocol } from 'devtools-protocol/types/protocol.js';
import { applicationPackage } from '../application/applicationPackage.ts';
import { findChromium } from '../findChromium.ts';
import { chromiumFlags } from './chromiumFlags.ts';
import { DevToolsPipe } from './DevToolsPipe.ts';
import { type DevToolsSession, PageGone } from './DevToolsSession.ts';

export interface ChromiumPage {
  targetId: string;
  session: DevToolsSession;
  /** Windows that this page opens, paused before their first request. */
  onPopup(popup: ChromiumPage): void;
  onClose(): void;
}

/** How long a busy page may take before it is closed all the same, in milliseconds. */
const patience = 5_000;

/**
 * After a host that was killed, its browser still takes a moment to end, and longer on a busy machine. A new one in the
 * same folder would leave the work to it, and go.
 */
async function awaitFormer(folder: string): Promise<void> {
  const limit = Date.now() + 20_000;
  while (isInUse(folder) && Date.now() < limit) await wait(50);
}

function isInUse(folder: string): boolean {
  try {
    const [, id] = /-(\d+)$/.exec(readlinkSync(join(folder, 'SingletonLock'))) ?? [];
    return process.kill(Number(id), 0);
  } catch {
    return false;
  }
}

type Bounds = Record<'x' | 'y' | 'width' | 'height', number>;

/** The browser under the shell. It ends by itself as soon as this process and thereby the pipe is gone. */
export class Chromium {
  readonly browser: DevToolsSession;
  userAgent = '';
  version = '';
  #process: ChildProcess;
  #pipe: DevToolsPipe;
  #pages = new Map<string, ChromiumPage>();
  #expected: ((page: ChromiumPage) => void)[] = [];
  #anchor!: ChromiumPage;
  #opening: Promise<unknown> = Promise.resolve();
  #onLastPageGone = () => {};
  #closed: Promise<void> | undefined;

  private constructor(folder: string, switches: string[]) {
    const { DBUS_SESSION_BUS_ADDRESS: _noKeyring, ...env } = process.env;
    const log = process.env.SHELL_LOG ? 'inherit' : 'ignore';
    this.#process = spawn(findChromium(), chromiumFlags(folder, switches), {
      stdio: ['ignore', 'ignore', log, 'pipe', 'pipe'],
      // Ctrl+C in a terminal reaches the host alone, which then closes the windows in order.
      detached: true,
      env,
    });
    const [, , , output, input] = this.#process.stdio;
    this.#pipe = new DevToolsPipe(output as Writable, input as Readable);
    this.browser = this.#pipe.browser;
  }

  static async start(
    folder: string,
    switches: string[],
    onEnd: (code: number | null, signal: string | null) => void,
  ): Promise<Chromium> {
    mkdirSync(join(folder, 'Default'), { recursive: true });
    const preferences = join(folder, 'Default', 'Preferences');
    // Pages draw their own title bar.
    if (!existsSync(preferences)) writeFileSync(preferences, '{"browser":{"custom_chrome_frame":false}}');

    await awaitFormer(folder);
    const chromium = (await Chromium.#begin(folder, switches)) ?? (await Chromium.#begin(folder, switches));
    if (!chromium) throw new Error('Chromium can’t start.');
    chromium.#process.once('exit', onEnd);
    await chromium.#prepare();
    return chromium;
  }

  /** Once in a thousand times a browser crashes before it has answered anything. The next one has nothing to repair. */
  static async #begin(folder: string, switches: string[]): Promise<Chromium | undefined> {
    // A browser that was killed has left its address.
    rmSync(join(folder, 'DevToolsActivePort'), { force: true });
    const chromium = new Chromium(folder, switches);
    const ended = once(chromium.#process, 'exit');
    try {
      chromium.#introduce(await chromium.browser.send('Browser.getVersion'));
      return chromium;
    } catch (error) {
      if (!(error instanceof PageGone)) throw error;
      const [code, signal] = await ended;
      console.error(`Chromium has ended at its start: ${signal ?? code}.`);
      return undefined;
    }
  }

  async #prepare() {
    const { browser } = this;
    browser.on('Target.attachedToTarget', event => this.#attach(event));
    browser.on('Target.detachedFromTarget', ({ sessionId, targetId = '' }) => {
      this.#pipe.endSession(sessionId);
      this.#pages.get(targetId)?.onClose();
      this.#pages.delete(targetId);
      if (this.#pages.size === 1) this.#onLastPageGone();
    });
    const anchor = this.#nextPage().then(page => (this.#anchor = page));
    await browser.send('Target.setAutoAttach', { autoAttach: true, waitForDebuggerOnStart: true, flatten: true });
    const { session, targetId } = await anchor;
    await session.send('Runtime.runIfWaitingForDebugger');
    const { windowId } = await browser.send('Browser.getWindowForTarget', { targetId });
    await browser.send('Browser.setWindowBounds', { windowId, bounds: { left: -9000, top: -9000 } });
    await browser.send('Browser.setWindowBounds', { windowId, bounds: { windowState: 'minimized' } });
  }

  #introduce({ userAgent, product }: Protocol.Browser.GetVersionResponse) {
    const { name, version } = applicationPackage;
    this.userAgent = userAgent
      .replace(/(Headless)?Chrome/, `${name}/${version} Chrome`)
      .replace('Safari', `Electron/${process.versions.electron} Safari`);
    this.version = product.split('/')[1] ?? '';
  }

  #nextPage(): Promise<ChromiumPage> {
    return new Promise(resolve => this.#expected.push(resolve));
  }

  #attach({ sessionId, targetInfo: { type, targetId, openerId } }: Protocol.Target.AttachedToTargetEvent) {
    const session = this.#pipe.session(sessionId);
    if (type !== 'page') return session.post('Runtime.runIfWaitingForDebugger');
    const page: ChromiumPage = { targetId, session, onPopup() {}, onClose() {} };
    const opener = this.#pages.get(openerId ?? '');
    if (opener && opener !== this.#anchor) return opener.onPopup(page);
    const expected = this.#expected.shift();
    // Chromium has keys of its own for new windows.
    if (!expected) return void this.closePage(targetId);
    this.#pages.set(targetId, page);
    expected(page);
  }

  /** One at a time: the next page that appears is taken for the window asked for. */
  openWindow({ x, y, width, height }: Bounds): Promise<ChromiumPage> {
    const opened = this.#opening.then(async () => {
      const page = this.#nextPage();
      const features = `popup,noopener,left=${x},top=${y},width=${width},height=${height}`;
      const expression = `void window.open('about:blank', '_blank', '${features}')`;
      await this.#anchor.session.send('Runtime.evaluate', { expression, userGesture: true });
      return page;
    });
    this.#opening = opened.catch(() => {});
    return opened;
  }

  /** Frames of other sites and workers have sessions of their own, announced on their page's session. */
  session(id: string) {
    return this.#pipe.session(id);
  }

  endSession(id: string) {
    this.#pipe.endSession(id);
  }

  /** The page may have closed itself already. */
  async closePage(targetId: string) {
    // As in Electron, pages first hear that they are to go: from then on a busy one has only half a second, which can be
    // too short for storing how it was left.
    const expression = `void dispatchEvent(new Event('beforeunload', { cancelable: true }))`;
    const told = this.#pages.get(targetId)?.session.send('Runtime.evaluate', { expression });
    await Promise.race([told, wait(patience)]).catch(() => {});
    this.browser.send('Target.closeTarget', { targetId }).catch(() => {});
  }

  /** Runs code in the first page, which no person ever sees. */
  async evaluate(expression: string): Promise<unknown> {
    const { session } = this.#anchor;
    const { result } = await session.send('Runtime.evaluate', { expression, awaitPromise: true, returnByValue: true });
    return result.value;
  }

  screens(): Promise<Protocol.Emulation.ScreenInfo[]> {
    return this.#anchor.session.send('Emulation.getScreenInfos').then(({ screenInfos }) => screenInfos);
  }

  addScreen(screen: Protocol.Emulation.AddScreenRequest) {
    return this.#anchor.session.send('Emulation.addScreen', screen);
  }

  removeScreen(screenId: string) {
    return this.#anchor.session.send('Emulation.removeScreen', { screenId });
  }

  close(): Promise<void> {
    this.#closed ??= this.#close();
    return this.#closed;
  }

  async #close() {
    if (this.#process.exitCode !== null || this.#process.signalCode) return;
    const ended = once(this.#process, 'exit');
    const impatience = setTimeout(() => this.#process.kill('SIGKILL'), 20_000);
    for (const page of this.#pages.values()) if (page !== this.#anchor) void this.closePage(page.targetId);
    // What a page stores while it goes would be lost with the browser.
    if (this.#pages.size > 1) {
      await Promise.race([new Promise<void>(gone => (this.#onLastPageGone = gone)), ended]);
    }
    await Promise.race([this.#awaitStorage(), wait(patience), ended]).catch(() => {});
    this.browser.post('Browser.close');
    await ended;
    clearTimeout(impatience);
  }

  /**
   * What pages have stored is written by a process of its own, which ends with the browser, done or not. The storage of a
   * site that nobody has opened can only be read once it has written everything that came before.
   */
  async #awaitStorage() {
    const { session } = this.#anchor;
    // A window may still be on its way from the same page.
    await this.#opening;
    session.on('Fetch.requestPaused', ({ requestId }) =>
      session.post('Fetch.fulfillRequest', { requestId, responseCode: 200 }),
    );
    await session.send('Fetch.enable', { patterns: [{ resourceType: 'Document' }] });
    await session.send('Page.navigate', { url: 'http://storage.invalid' });
    await this.evaluate('localStorage.length');
  }
}
