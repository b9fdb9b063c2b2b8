import type { EventEmitter } from 'node:events';
import type { Protocol } from 'devtools-protocol/types/protocol.js';
import type { DevToolsSession } from '../chromium/DevToolsSession.ts';
import { preventableEvent } from '../preventableEvent.ts';
import { LoadError } from './LoadError.ts';
import type { PageFrames } from './PageFrames.ts';

const managed = Boolean(process.env.DISPLAY);

interface Load extends PromiseWithResolvers<void> {
  url: string;
}

/** Where a page goes: on the host's order, or on its own if the host allows it. */
export class PageNavigation {
  isLoading = false;
  /** The page itself has begun to go elsewhere. */
  isLeaving = false;
  #contents: EventEmitter;
  #frames: PageFrames;
  #orderedByHost = false;
  #load: Load | undefined;
  #failed = false;
  #fault = 'ERR_FAILED';

  constructor(contents: EventEmitter, frames: PageFrames) {
    this.#contents = contents;
    this.#frames = frames;
  }

  follow(page: DevToolsSession) {
    const isMain = (frameId: string) => frameId === this.#frames.main.frameToken;
    page.on('Page.frameRequestedNavigation', ({ frameId }) => {
      if (isMain(frameId)) this.isLeaving = true;
    });
    page.on('Page.frameStartedNavigating', ({ frameId, url, navigationType }) => {
      if (/sameDocument/i.test(navigationType)) return;
      if (isMain(frameId)) this.isLoading = true;
      this.#start(frameId, url, false);
    });
    page.on('Page.navigatedWithinDocument', ({ frameId, url }) => {
      this.#start(frameId, url, true);
      this.#contents.emit('did-navigate-in-page', {}, url, isMain(frameId));
    });
    page.on('Page.frameNavigated', ({ frame: { id, url, unreachableUrl } }) => {
      if (!isMain(id)) return;
      this.#orderedByHost = false;
      this.#failed = Boolean(unreachableUrl);
      if (unreachableUrl) this.#fail(new LoadError(this.#fault, unreachableUrl));
      else this.#contents.emit('did-navigate', {}, url);
    });
    page.on('Page.domContentEventFired', () => this.#failed || this.#contents.emit('dom-ready', {}));
    page.on('Page.loadEventFired', () => {
      // As in Electron, the page counts as loading until "did-stop-loading".
      if (this.#failed) return;
      // Only a page that somebody has used may ask before it closes, by which the host learns of the closing.
      if (managed) page.post('Runtime.evaluate', { expression: '0', userGesture: true });
      this.#contents.emit('did-finish-load', {});
      this.#load?.resolve();
      this.#load = undefined;
    });
    page.on('Page.frameStoppedLoading', ({ frameId }) => {
      if (!isMain(frameId)) return;
      this.isLoading = false;
      this.isLeaving = false;
      this.#contents.emit('did-stop-loading', {});
    });
  }

  async load(page: DevToolsSession, url: string): Promise<void> {
    this.abandon('ERR_ABORTED');
    const load = { url, ...Promise.withResolvers<void>() };
    load.promise.catch(() => {});
    this.#load = load;
    this.#orderedByHost = true;
    const { errorText = 'ERR_FAILED', loaderId } = await page.send('Page.navigate', { url });
    if (this.#load !== load) return load.promise;
    this.#fault = errorText;
    // Any other failure shows an error page, whose arrival ends the load.
    if (errorText === 'net::ERR_ABORTED') this.#fail(new LoadError(errorText, url));
    else if (!loaderId) load.resolve();
    return load.promise;
  }

  reload(page: DevToolsSession) {
    this.#orderedByHost = true;
    page.post('Page.reload');
  }

  abandon(reason: string) {
    this.#load?.reject(new LoadError(reason, this.#load.url));
    this.#load = undefined;
  }

  mayNavigate({ frameId, request, redirectedRequestId }: Protocol.Fetch.RequestPausedEvent): boolean {
    const frame = this.#frames.get(frameId);
    const isMainFrame = frame === this.#frames.main;
    const url = request.url + (request.urlFragment ?? '');
    const event = preventableEvent({
      url,
      isMainFrame,
      isSameDocument: false,
      frame,
      initiator: this.#frames.initiatorOf(request),
    });
    const asked = redirectedRequestId
      ? ['will-redirect']
      : ['will-frame-navigate', ...(isMainFrame ? ['will-navigate'] : [])];
    if (isMainFrame && this.#orderedByHost && !redirectedRequestId) return true;
    for (const name of asked) this.#contents.emit(name, event, url, false, isMainFrame);
    // A frame of another site tells only its own session that it has arrived.
    if (frame && !isMainFrame && !event.defaultPrevented) frame.url = url;
    return !event.defaultPrevented;
  }

  #start(frameId: string, url: string, isSameDocument: boolean) {
    const frame = this.#frames.get(frameId);
    const isMainFrame = frame === this.#frames.main;
    const details = { url, isSameDocument, isMainFrame, frame };
    this.#contents.emit('did-start-navigation', details, url, isSameDocument, isMainFrame);
  }

  #fail(error: LoadError) {
    const { errno, code, url } = error;
    this.#contents.emit('did-fail-load', {}, errno, code, url, true);
    this.#load?.reject(error);
    this.#load = undefined;
  }
}
