import type { ClientRequestConstructorOptions } from 'electron';
import { nameGaps } from '../namedGaps.ts';
import { ClientRequest } from './ClientRequest.ts';
import { fetchFile } from './fetchFile.ts';
import { defaultSession, type Session } from './Session.ts';

/** A handler may go on when nobody waits for its answer any more. */
const abortion = (signal: AbortSignal) =>
  new Promise<never>((_, fail) => signal.addEventListener('abort', () => fail(signal.reason)));

/** The caller's own: that of the new request is collected with it, and then tells nothing. */
const signalOf = (input: string | Request, init: RequestInit) =>
  init.signal ?? (input instanceof Request ? input.signal : undefined);

export const net = nameGaps('net', {
  async fetch(input: string | Request, init: RequestInit & { bypassCustomProtocolHandlers?: boolean } = {}) {
    const { bypassCustomProtocolHandlers, ...rest } = init;
    const request = new Request(input, rest);
    const handler = bypassCustomProtocolHandlers ? undefined : defaultSession.protocol.handlerOf(request.url);
    const signal = signalOf(input, rest);
    if (handler) return Promise.race([handler(request), ...(signal ? [abortion(signal)] : [])]);
    return request.url.startsWith('file:') ? fetchFile(request.url) : fetch(request);
  },
  request(options: ClientRequestConstructorOptions | string) {
    const { session = defaultSession, ...request } = typeof options === 'string' ? { url: options } : options;
    return new ClientRequest(request, session as unknown as Session);
  },
});
