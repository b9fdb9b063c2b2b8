import type { Protocol } from 'devtools-protocol/types/protocol.js';
import type { HandlerDetails, WindowOpenHandlerResponse } from 'electron';
import type { ChromiumPage } from '../chromium/Chromium.ts';
import { gap } from '../namedGaps.ts';

export type WindowOpenHandler = (details: HandlerDetails) => WindowOpenHandlerResponse;

/** Asks the host about each window that a page opens, then ends that window before its first request leaves. */
export class PopupGate {
  handler: WindowOpenHandler = () => ({ action: 'allow' });
  #close: (targetId: string) => void;
  #asked: Protocol.Page.WindowOpenEvent[] = [];
  #popups: ChromiumPage[] = [];

  constructor(close: (targetId: string) => void) {
    this.#close = close;
  }

  /** A page's wish and the window that follows come separately, in either order. */
  ask(wish: Protocol.Page.WindowOpenEvent) {
    this.#asked.push(wish);
    this.#join();
  }

  add(popup: ChromiumPage) {
    this.#popups.push(popup);
    this.#join();
  }

  #join() {
    if (!this.#asked.length || !this.#popups.length) return;
    const wish = this.#asked.shift() as Protocol.Page.WindowOpenEvent;
    const { session, targetId } = this.#popups.shift() as ChromiumPage;
    const end = () => this.#close(targetId);
    // The pause holds the opener too. Closing at once would let the request slip out: it has to fail first.
    session.on('Fetch.requestPaused', ({ requestId, request }) => {
      session.send('Fetch.failRequest', { requestId, errorReason: 'Aborted' }).then(end, end);
      this.#decide(wish, request);
    });
    session.post('Fetch.enable', { patterns: [{ urlPattern: '*' }] });
    session.post('Runtime.runIfWaitingForDebugger');
    if (/^(https?|file):/.test(wish.url)) return;
    end();
    this.#decide(wish);
  }

  #decide({ url, windowName, windowFeatures }: Protocol.Page.WindowOpenEvent, request?: Protocol.Network.Request) {
    const { action } = this.handler({
      url,
      frameName: windowName === '_blank' ? '' : windowName,
      features: windowFeatures.join(),
      disposition: windowFeatures.includes('toolbar') ? 'foreground-tab' : 'new-window',
      referrer: { url: request?.headers.Referer ?? '', policy: 'strict-origin-when-cross-origin' },
      ...(request?.hasPostData ? { postBody: { contentType: request.headers['Content-Type'] ?? '', data: [] } } : {}),
    } as HandlerDetails);
    if (action === 'allow') gap("webContents.setWindowOpenHandler with the answer 'allow'");
  }
}
