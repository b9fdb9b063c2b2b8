import type { Protocol } from 'electron';
import { gap, nameGaps } from '../namedGaps.ts';

type Handler = (request: Request) => Response | Promise<Response>;

/** Chromium knows no schemes of the host's own, but lets its answers stand for files and web addresses. */
export class ProtocolHandlers implements Partial<Protocol> {
  #handlers = new Map<string, Handler>();
  #onChange: () => void;

  constructor(onChange: () => void) {
    this.#onChange = onChange;
  }

  handle(scheme: string, handler: Handler) {
    if (!['file', 'http', 'https'].includes(scheme)) gap(`protocol.handle('${scheme}')`);
    if (this.#handlers.has(scheme)) throw new Error(`Failed to register protocol: ${scheme}`);
    this.#handlers.set(scheme, handler);
    this.#onChange();
  }

  schemes() {
    return [...this.#handlers.keys()];
  }

  handlerOf(url: string): Handler | undefined {
    return this.#handlers.get(url.slice(0, url.indexOf(':')));
  }
}
nameGaps('protocol', ProtocolHandlers.prototype);
