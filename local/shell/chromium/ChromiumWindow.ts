import { setTimeout as sleep } from 'node:timers/promises';
import type { Protocol } from 'devtools-protocol/types/protocol.js';
import type { Rectangle } from 'electron';
import type { ChromiumPage } from './Chromium.ts';
import { PageGone } from './DevToolsSession.ts';

export interface WindowPlace {
  /** Where the window is when it is neither minimised nor maximised nor in full screen. */
  bounds: Rectangle;
  state: 'normal' | 'minimized' | 'maximized' | 'fullscreen';
}

/** A window manager carries out an operation a little after Chromium has reported it done. */
const settlingTime = 100;

/** Carries out window operations in order. Between them, only Chromium knows where the window really is. */
export class ChromiumWindow {
  #page: Promise<ChromiumPage>;
  #place: WindowPlace;
  #operations: Promise<void> = Promise.resolve();
  #waiting = 0;

  constructor(page: Promise<ChromiumPage>, bounds: Rectangle) {
    this.#page = page;
    this.#place = { bounds, state: 'normal' };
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
    const { bounds } = await this.#ask();
    if (this.#waiting) return undefined;
    const { left = 0, top = 0, width = 0, height = 0, windowState: state = 'normal' } = bounds;
    const normal = state === 'normal' ? { x: left, y: top, width, height } : this.#place.bounds;
    this.#place = { bounds: normal, state };
    return this.#place;
  }

  async #ask() {
    const { session } = await this.#page;
    return session.send('Browser.getWindowForTarget');
  }

  #apply(bounds: Protocol.Browser.Bounds) {
    this.#waiting++;
    this.#operations = this.#operations.then(async () => {
      try {
        const { windowId } = await this.#ask();
        const { session } = await this.#page;
        await session.send('Browser.setWindowBounds', { windowId, bounds });
        if (bounds.windowState) await this.#reach(bounds.windowState);
      } catch (error) {
        if (!(error instanceof PageGone)) console.error(error);
      }
      setTimeout(() => this.#waiting--, settlingTime).unref();
    });
  }

  /**
   * A window manager takes its time, on a busy machine seconds, and Chromium refuses to go on from a state that isn't
   * reached yet: a window that was to be shown would stay minimised, and paint nothing.
   */
  async #reach(state: string) {
    for (let patience = 250; patience > 0; patience--) {
      const { bounds } = await this.#ask();
      if (bounds.windowState === state) return;
      await sleep(20);
    }
  }
}
