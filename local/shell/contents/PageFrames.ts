import type { Protocol } from 'devtools-protocol/types/protocol.js';
import type { DevToolsSession } from '../chromium/DevToolsSession.ts';
import { WebFrameMain } from './WebFrameMain.ts';

export const preloadWorld = 'preload';

/** The frames of one page and the script worlds of their current documents. */
export class PageFrames {
  readonly main: WebFrameMain;
  #frames = new Map<string, WebFrameMain>();
  #worlds = new Map<number, { uniqueId: string; frame: WebFrameMain }>();
  #processId: number;

  constructor(processId: number) {
    this.#processId = processId;
    this.main = new WebFrameMain('', processId, null);
  }

  follow(page: DevToolsSession, mainFrameId: string) {
    Object.assign(this.main, { frameToken: mainFrameId });
    this.#frames.set(mainFrameId, this.main);
    page.on('Page.frameAttached', ({ frameId, parentFrameId }) => this.#add(frameId, parentFrameId));
    page.on('Page.frameDetached', ({ frameId, reason }) => {
      if (reason === 'swap') return;
      const frame = this.#frames.get(frameId);
      if (frame) frame.detached = true;
      this.#frames.delete(frameId);
    });
    page.on('Page.frameNavigated', ({ frame: { id, parentId, url, urlFragment = '', unreachableUrl, name = '' } }) => {
      const frame = this.#frames.get(id) ?? this.#add(id, parentId);
      Object.assign(frame, { url: unreachableUrl ?? url + urlFragment, name });
    });
    page.on('Page.navigatedWithinDocument', ({ frameId, url }) => {
      const frame = this.#frames.get(frameId);
      if (frame) frame.url = url;
    });
    page.on('Runtime.executionContextCreated', ({ context: { id, uniqueId, name, auxData } }) => {
      const frame = this.#frames.get(auxData?.frameId);
      if (name === preloadWorld && frame) this.#worlds.set(id, { uniqueId, frame });
    });
    page.on('Runtime.executionContextDestroyed', ({ executionContextId }) => this.#worlds.delete(executionContextId));
    page.on('Runtime.executionContextsCleared', () => this.#worlds.clear());
  }

  get(frameId: string): WebFrameMain | undefined {
    return this.#frames.get(frameId);
  }

  /** Only its referrer tells which frame sends another one somewhere. Files have none. */
  initiatorOf({ headers }: Protocol.Network.Request): WebFrameMain {
    const { Referer } = headers;
    const frames = [this.main, ...this.#frames.values()];
    return frames.find(frame => frame.url === Referer || `${frame.origin}/` === Referer) ?? this.main;
  }

  /** The frame whose preload script sent something, until it shows another document. */
  senderOf(contextId: number): WebFrameMain | null {
    return this.#worlds.get(contextId)?.frame ?? null;
  }

  contextOf(contextId: number): string | undefined {
    return this.#worlds.get(contextId)?.uniqueId;
  }

  /** Where messages to a frame arrive. A document without a preload script hears nothing. */
  preloadContext(frame: WebFrameMain): string | undefined {
    return [...this.#worlds.values()].findLast(world => world.frame === frame)?.uniqueId;
  }

  #add(id: string, parentId?: string): WebFrameMain {
    const frame = new WebFrameMain(id, this.#processId, this.#frames.get(parentId ?? '') ?? this.main);
    this.#frames.set(id, frame);
    return frame;
  }
}
