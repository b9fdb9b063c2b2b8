import type { Protocol } from 'devtools-protocol/types/protocol.js';
import type { DevToolsSession } from '../chromium/DevToolsSession.ts';
import type { ProtocolHandlers } from './ProtocolHandlers.ts';
import type { RequestDetails, WebRequest } from './WebRequest.ts';

type Paused = Protocol.Fetch.RequestPausedEvent;
type Headers = Protocol.Fetch.HeaderEntry[];

/** What the gate asks the page that makes the request. */
export interface Requester {
  id: number;
  /** False keeps a frame where it is. */
  mayNavigate(request: Paused): boolean;
  isMainFrame(frameId: string): boolean;
}

/** A document's way through redirects, which a download is judged by. */
export interface Trail {
  urls: string[];
  mimeType: string;
}

const resourceTypes: Record<string, string> = {
  Stylesheet: 'stylesheet',
  Script: 'script',
  Image: 'image',
  Font: 'font',
  XHR: 'xhr',
  Fetch: 'xhr',
  Ping: 'ping',
  CSPViolationReport: 'cspReport',
  Media: 'media',
};

/** Every request of every page waits here until the host has had its say. */
export class RequestGate {
  readonly trails = new Map<string, Trail>();
  #webRequest: WebRequest;
  #protocols: ProtocolHandlers;
  #sessions = new Set<DevToolsSession>();

  constructor(webRequest: WebRequest, protocols: ProtocolHandlers) {
    this.#webRequest = webRequest;
    this.#protocols = protocols;
  }

  async watch(session: DevToolsSession, requester: Requester) {
    this.#sessions.add(session);
    session.on('Fetch.requestPaused', paused => {
      const passed = paused.responseStatusCode || paused.responseErrorReason;
      (passed ? this.#answer(session, requester, paused) : this.#request(session, requester, paused)).catch(error => {
        // Pages that load anew give up what waits here.
        if (!session.closed && !String(error).includes('Invalid InterceptionId')) console.error(error);
      });
    });
    await this.#arm(session);
  }

  /** Requests wait only as far as somebody wants to hear of them; documents always do. */
  rearm = () => {
    for (const session of this.#sessions) {
      if (session.closed) this.#sessions.delete(session);
      else this.#arm(session).catch(error => session.closed || console.error(error));
    }
  };

  #arm(session: DevToolsSession) {
    const only = (every: boolean) => (every ? {} : { resourceType: 'Document' as const });
    const { beforeRequest, headersReceived } = this.#webRequest;
    const patterns: Protocol.Fetch.RequestPattern[] = [
      { urlPattern: '*', requestStage: 'Request', ...only(beforeRequest.taken) },
      { urlPattern: '*', requestStage: 'Response', ...only(headersReceived.taken) },
      ...this.#protocols.schemes().map(scheme => ({ urlPattern: `${scheme}:*` })),
    ];
    return session.send('Fetch.enable', { patterns });
  }

  #describe(requester: Requester, { requestId, request, frameId, resourceType }: Paused): RequestDetails {
    const document = requester.isMainFrame(frameId) ? 'mainFrame' : 'subFrame';
    return {
      id: Number(requestId.match(/\d+/)?.[0] ?? 0),
      url: request.url,
      method: request.method,
      webContentsId: requester.id,
      resourceType: resourceType === 'Document' ? document : (resourceTypes[resourceType] ?? 'other'),
      referrer: request.headers.Referer ?? '',
      timestamp: Date.now(),
    };
  }

  async #request(session: DevToolsSession, requester: Requester, paused: Paused) {
    const { requestId, request, resourceType, redirectedRequestId } = paused;
    if (resourceType === 'Document') {
      if (!requester.mayNavigate(paused)) {
        await session.send('Fetch.failRequest', { requestId, errorReason: 'Aborted' });
        return;
      }
      const before = redirectedRequestId ? this.trails.get(redirectedRequestId)?.urls : undefined;
      this.trails.set(requestId, { urls: [...(before ?? []), request.url], mimeType: '' });
    }
    const { cancel, redirectURL } = (await this.#webRequest.beforeRequest.ask(this.#describe(requester, paused))) ?? {};
    const handler = this.#protocols.handlerOf(request.url);
    if (cancel) await session.send('Fetch.failRequest', { requestId, errorReason: 'BlockedByClient' });
    else if (redirectURL) await session.send('Fetch.continueRequest', { requestId, url: redirectURL });
    else if (handler) await fulfill(session, requestId, await handler(toRequest(request)));
    else await session.send('Fetch.continueRequest', { requestId });
  }

  async #answer(session: DevToolsSession, requester: Requester, paused: Paused) {
    const { requestId, request, resourceType, responseHeaders = [], responseStatusCode: statusCode = 200 } = paused;
    if (paused.responseErrorReason) {
      await session.send('Fetch.continueRequest', { requestId });
      return;
    }
    const find = (name: string) => responseHeaders.find(header => header.name.toLowerCase() === name)?.value;
    if (resourceType === 'Document') {
      const trail = this.trails.get(requestId);
      this.trails.set(request.url, { urls: trail?.urls ?? [request.url], mimeType: find('content-type') ?? '' });
    }
    const grouped = Object.groupBy(responseHeaders, ({ name }) => name);
    const reply = await this.#webRequest.headersReceived.ask({
      ...this.#describe(requester, paused),
      statusCode,
      statusLine: `HTTP/1.1 ${statusCode} ${paused.responseStatusText ?? ''}`.trim(),
      responseHeaders: Object.fromEntries(
        Object.entries(grouped).map(([name, headers = []]) => [name, headers.map(({ value }) => value)]),
      ),
    });
    const redirects = statusCode >= 300 && statusCode < 400;
    if (reply?.cancel) {
      await session.send('Fetch.failRequest', { requestId, errorReason: 'BlockedByClient' });
    } else if (!reply?.responseHeaders || redirects) {
      await session.send('Fetch.continueResponse', { requestId });
    } else {
      const headers = Object.entries(reply.responseHeaders).flatMap(([name, values]) =>
        [values].flat().map(value => ({ name, value })),
      );
      const attachment = find('content-disposition')?.startsWith('attachment');
      if (resourceType === 'Document' && !attachment) await replaceDocument(session, requestId, statusCode, headers);
      else
        await session.send('Fetch.continueResponse', { requestId, responseCode: statusCode, responseHeaders: headers });
    }
  }
}

/** Chromium has read a document's content policy by now. Only an answer given anew makes it read the new one. */
async function replaceDocument(session: DevToolsSession, requestId: string, responseCode: number, headers: Headers) {
  const { body, base64Encoded } = await session.send('Fetch.getResponseBody', { requestId });
  await session.send('Fetch.fulfillRequest', {
    requestId,
    responseCode,
    responseHeaders: headers.filter(({ name }) => !/^content-(encoding|length)$/i.test(name)),
    body: base64Encoded ? body : Buffer.from(body).toString('base64'),
  });
}

function toRequest({ url, method, headers, postData }: Protocol.Network.Request): Request {
  return new Request(url, { method, headers, ...(postData === undefined ? {} : { body: postData }) });
}

async function fulfill(session: DevToolsSession, requestId: string, response: Response) {
  await session.send('Fetch.fulfillRequest', {
    requestId,
    responseCode: response.status,
    responseHeaders: [...response.headers].map(([name, value]) => ({ name, value })),
    body: Buffer.from(await response.arrayBuffer()).toString('base64'),
  });
}
