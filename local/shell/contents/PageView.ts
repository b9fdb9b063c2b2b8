import type { Protocol } from 'devtools-protocol/types/protocol.js';
import type { Rectangle, Size } from 'electron';
import type { ChromiumPage } from '../chromium/Chromium.ts';
import { nativeImage } from '../desktop/nativeImage.ts';

/** How a page is drawn. */
export class PageView {
  #page: Promise<ChromiumPage>;
  #zoomFactor = 1;

  constructor(page: Promise<ChromiumPage>) {
    this.#page = page;
  }

  /** Chromium has no command for its own zoom: the page is laid out for a smaller window and drawn larger. */
  async zoom(factor: number, window: Size) {
    this.#zoomFactor = factor;
    const { session } = await this.#page;
    if (factor === 1) return session.post('Emulation.clearDeviceMetricsOverride');
    const size = { width: Math.round(window.width / factor), height: Math.round(window.height / factor) };
    session.post('Emulation.setDeviceMetricsOverride', { ...size, deviceScaleFactor: 0, mobile: false, scale: factor });
  }

  resize(window: Size) {
    if (this.#zoomFactor !== 1) void this.zoom(this.#zoomFactor, window);
  }

  /** Shows before the page paints, and wherever it paints nothing. */
  async setBackground(color: Protocol.DOM.RGBA) {
    const { session } = await this.#page;
    session.post('Emulation.setDefaultBackgroundColorOverride', { color });
  }

  /** Brings the page's window to the front. */
  async raise() {
    const { session } = await this.#page;
    session.post('Page.bringToFront');
  }

  async capture(part?: Rectangle) {
    const { session } = await this.#page;
    const clip = part && { ...part, scale: 1 };
    const { data } = await session.send('Page.captureScreenshot', { format: 'png', ...(clip ? { clip } : {}) });
    return nativeImage.createFromBuffer(Buffer.from(data, 'base64'));
  }
}
