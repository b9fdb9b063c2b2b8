import { Readable } from 'node:stream';
import type { ClientRequestConstructorOptions } from 'electron';
import { KnownEvents } from '../KnownEvents.ts';
import { nameGaps } from '../namedGaps.ts';
import type { Session } from './Session.ts';

type Options = ClientRequestConstructorOptions;

const events = ['redirect', 'response', 'error', 'abort', 'aborted', 'close', 'finish', 'login', 'socket'];

const addressOf = ({ protocol = 'http:', hostname = '', port, path = '/' }: Options) =>
  `${protocol}//${hostname}${port ? `:${port}` : ''}${path}`;

/** A request without a body, whose redirects the host may look at before they are followed. */
export class ClientRequest extends KnownEvents {
  #session: Session;
  #url: string;
  #method: string;
  #redirect: NonNullable<Options['redirect']>;
  #headers = new Headers();
  #abort = new AbortController();
  #follows = false;

  constructor({ url, method = 'GET', redirect = 'follow', headers = {}, ...address }: Options, session: Session) {
    super('ClientRequest', events);
    this.#session = session;
    this.#url = url ?? addressOf(address);
    this.#method = method;
    this.#redirect = redirect;
    for (const [name, value] of Object.entries(headers)) this.setHeader(name, String(value));
  }

  setHeader(name: string, value: string) {
    this.#headers.set(name, value);
  }

  end() {
    this.#send().catch(error => this.#abort.signal.aborted || this.emit('error', error));
    return this;
  }

  async #send(): Promise<void> {
    const { webRequest, protocol } = this.#session;
    const details = { id: 0, webContentsId: 0, resourceType: 'other', referrer: '', timestamp: Date.now() };
    const verdict = await webRequest.beforeRequest.ask({ ...details, url: this.#url, method: this.#method });
    if (verdict?.cancel) throw new Error('net::ERR_BLOCKED_BY_CLIENT');
    const answer = protocol.handlerOf(this.#url) ?? fetch;
    const response = await answer(
      new Request(this.#url, {
        method: this.#method,
        headers: this.#headers,
        redirect: 'manual',
        signal: this.#abort.signal,
      }),
    );
    const { status, headers, body } = response;
    const location = headers.get('location');
    if (status < 300 || status >= 400 || !location) {
      const message = { statusCode: status, headers: Object.fromEntries(headers) };
      this.emit('response', Object.assign(Readable.from(body ?? [], { objectMode: false }), message));
      return;
    }
    this.#follows = this.#redirect === 'follow';
    const next = new URL(location, this.#url).href;
    const lists = Object.fromEntries([...headers].map(([name, value]) => [name, [value]]));
    this.emit('redirect', status, this.#method, next, lists);
    if (!this.#follows) throw new Error('Redirect was cancelled');
    this.#url = next;
    await this.#send();
  }

  /** Only a listener of `redirect` can call it in time. */
  followRedirect() {
    this.#follows = true;
  }

  abort() {
    this.#abort.abort();
    this.emit('abort');
  }
}
nameGaps('ClientRequest', ClientRequest.prototype);
