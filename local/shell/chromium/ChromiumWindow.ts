import type { Protocol } from 'devtools-protocol/types/protocol.js';
import type { Rectangle } from 'electron';
import type { Chromium, ChromiumPage } from './Chromium.ts';

export interface WindowPlace {
  /** Where the window is when it is neither minimised nor maximised nor in full screen. */
  bounds: Rectangle;
  state: 'normal' | 'minimized' | 'maximized' | 'fullscreen';
}

/** A window manager carries out an operation a little after Chromium has reported it done. */
const settlingTime = 100;

/** Carries out window operations in order. Between them, only Chromium knows where the window really is. */
export class ChromiumWindow {
  #chromium: Chromium;
  #page: Promise<ChromiumPage>;
  #id: Promise<number>;
  #place: WindowPlace;
  #operations: Promise<void> = Promise.resolve();
  #waiting = 0;

  constructor(chromium: Chromium, page: Promise<ChromiumPage>, bounds: Rectangle) {
    this.#chromium = chromium;
    this.#page = page;
    this.#place = { bounds, state: 'normal' };
    this.#id = page.then(async ({ targetId }) => {
      const { windowId } = await chromium.browser.send('Browser.getWindowForTarget', { targetId });
      return windowId;
    });
  }

  /** Chromium moves and resizes normal windows only; a minimised one takes its place when it comes back. */
  put({ bounds, state }: WindowPlace): Promise<void> {
    const before = this.#place;
    const moves = Object.entries(bounds).some(([side, value]) => before.bounds[side as keyof Rectangle] !== value);
    if (state === before.state && (!moves || state === 'minimized')) return this.#operations;
    this.#place = { bounds: state === 'minimized' ? before.bounds : bounds, state };
    if (before.state !== 'normal') this.#apply({ windowState: 'normal' });
    if (moves && state !== 'minimized') {
      this.#apply({ left: bounds.x, top: bounds.y, width: bounds.width, height: bounds.height });
    }
    if (state !== 'normal') this.#apply({ windowState: state });
    return this.#operations;
  }

  /** What a window manager made of it. Nothing is answered while operations of the host are on their way. */
  async whereabouts(): Promise<WindowPlace | undefined> {
    if (this.#waiting) return undefined;
    const { bounds } = await this.#chromium.browser.send('Browser.getWindowBounds', { windowId: await this.#id });
    if (this.#waiting) return undefined;
    const { left = 0, top = 0, width = 0, height = 0, windowState: state = 'normal' } = bounds;
    const normal = state === 'normal' ? { x: left, y: top, width, height } : this.#place.bounds;
    this.#place = { bounds: normal, state };
    return this.#place;
  }

  #apply(bounds: Protocol.Browser.Bounds) {
    this.#waiting++;
    this.#operations = this.#operations.then(async () => {
      const { session } = await this.#page;
      try {
        await this.#chromium.browser.send('Browser.setWindowBounds', { windowId: await this.#id, bounds });
      } catch (error) {
        if (!session.closed) console.error(error);
      }
      setTimeout(() => this.#waiting--, settlingTime).unref();
    });
  }
}
