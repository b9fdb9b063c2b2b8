import http from 'node:http';
import https from 'node:https';
import type { ClientRequestConstructorOptions } from 'electron';
import { KnownEvents } from '../KnownEvents.ts';
import { nameGaps } from '../namedGaps.ts';

/** A request without a body, whose redirects the host may look at before they are followed. */
export class ClientRequest extends KnownEvents {
  #url: string;
  #method: string;
  #redirect: NonNullable<ClientRequestConstructorOptions['redirect']>;
  #headers: Record<string, string | string[]>;
  #request: http.ClientRequest | undefined;
  #follows = false;

  constructor(options: ClientRequestConstructorOptions | string) {
    super('ClientRequest', ['redirect', 'response', 'error', 'abort', 'close', 'finish', 'login']);
    const {
      url = '',
      method = 'GET',
      redirect = 'follow',
      headers = {},
    } = typeof options === 'string' ? { url: options } : options;
    this.#url = url;
    this.#method = method;
    this.#redirect = redirect;
    this.#headers = { ...headers };
  }

  setHeader(name: string, value: string) {
    this.#headers[name] = value;
  }

  end() {
    const { request } = this.#url.startsWith('https:') ? https : http;
    this.#request = request(this.#url, { method: this.#method, headers: this.#headers }, response => {
      const { statusCode = 0, headers } = response;
      if (statusCode < 300 || statusCode >= 400 || !headers.location) return this.emit('response', response);
      response.resume();
      this.#follows = this.#redirect === 'follow';
      const next = new URL(headers.location, this.#url).href;
      const lists = Object.entries(headers).map(([name, value]) => [name, [value].flat()]);
      this.emit('redirect', statusCode, this.#method, next, Object.fromEntries(lists));
      if (!this.#follows) return this.emit('error', new Error('Redirect was cancelled'));
      this.#url = next;
      return this.end();
    });
    this.#request.on('error', error => this.emit('error', error));
    this.#request.end();
    return this;
  }

  /** Only a listener of `redirect` can call it in time. */
  followRedirect() {
    this.#follows = true;
  }

  abort() {
    this.#request?.destroy();
    this.emit('abort');
  }
}
nameGaps('ClientRequest', ClientRequest.prototype);
