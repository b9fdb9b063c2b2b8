import type {
  CallbackResponse,
  WebRequest as ElectronWebRequest,
  HeadersReceivedResponse,
  WebRequestFilter,
} from 'electron';
import { nameGaps } from '../namedGaps.ts';

export interface RequestDetails {
  id: number;
  url: string;
  method: string;
  resourceType: string;
  webContentsId: number;
  referrer: string;
  timestamp: number;
  responseHeaders?: Record<string, string[]>;
  statusCode?: number;
  statusLine?: string;
}

type Listener<Response> = (details: never, callback: (response: Response) => void) => void;

function matches(pattern: string, url: string): boolean {
  return (
    pattern === '<all_urls>' ||
    new RegExp(`^${pattern.replace(/[.+?^${}()|[\]\\]/g, '\\$&').replaceAll('*', '.*')}$`).test(url)
  );
}

/** As in Electron, each event has one listener: a second replaces the first. */
class ListenerPlace<Response> {
  #onChange: () => void;
  #listener: Listener<Response> | null = null;
  #filter: WebRequestFilter | undefined;

  constructor(onChange: () => void) {
    this.#onChange = onChange;
  }

  get taken() {
    return this.#listener !== null;
  }

  set = (first: WebRequestFilter | Listener<Response> | null, second?: Listener<Response> | null) => {
    this.#filter = first && typeof first === 'object' ? first : undefined;
    this.#listener = typeof first === 'function' ? first : (second ?? null);
    this.#onChange();
  };

  ask(details: RequestDetails): Promise<Response | undefined> {
    const listener = this.#listener;
    const heard = this.#filter?.urls?.some(pattern => matches(pattern, details.url)) ?? true;
    if (!listener || !heard) return Promise.resolve(undefined);
    return new Promise(resolve => listener(details as never, resolve));
  }
}

/** Sockets aren't seen: Chromium reports none of them. */
export class WebRequest implements Partial<ElectronWebRequest> {
  readonly beforeRequest: ListenerPlace<CallbackResponse>;
  readonly headersReceived: ListenerPlace<HeadersReceivedResponse>;
  readonly onBeforeRequest: ElectronWebRequest['onBeforeRequest'];
  readonly onHeadersReceived: ElectronWebRequest['onHeadersReceived'];

  constructor(onChange: () => void) {
    this.beforeRequest = new ListenerPlace(onChange);
    this.headersReceived = new ListenerPlace(onChange);
    this.onBeforeRequest = this.beforeRequest.set;
    this.onHeadersReceived = this.headersReceived.set;
  }
}
nameGaps('session.webRequest', WebRequest.prototype);
