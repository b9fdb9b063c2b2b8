import { EventEmitter } from 'node:events';
import type { ProtocolMapping } from 'devtools-protocol/types/protocol-mapping.js';

type Commands = ProtocolMapping.Commands;
type Events = ProtocolMapping.Events;

interface Waiting {
  method: string;
  resolve(result: object): void;
  reject(error: Error): void;
}

/** What waits for a page that has closed has nothing left to do. */
export class PageGone extends Error {}

/** One conversation over the pipe: with the browser itself, a page, or a frame or worker of a page. */
export class DevToolsSession {
  closed = false;
  #write: (method: string, params?: object) => number;
  #waiting = new Map<number, Waiting>();
  #events = new EventEmitter().setMaxListeners(0);

  constructor(write: (method: string, params?: object) => number) {
    this.#write = write;
  }

  send<M extends keyof Commands>(
    method: M,
    ...[params]: Commands[M]['paramsType']
  ): Promise<Commands[M]['returnType']> {
    if (this.closed) return Promise.reject(new PageGone(`${method}: the page has gone.`));
    return new Promise((resolve, reject) => {
      this.#waiting.set(this.#write(method, params), { method, resolve, reject });
    });
  }

  /** Sends without waiting. A page that goes meanwhile is no fault, any other failure is reported. */
  post<M extends keyof Commands>(method: M, ...params: Commands[M]['paramsType']) {
    this.send(method, ...params).catch(error => this.closed || console.error(error));
  }

  on<M extends keyof Events>(event: M, listener: (...params: Events[M]) => void): this {
    this.#events.on(event, listener);
    return this;
  }

  announce(event: string, params: object) {
    this.#events.emit(event, params);
  }

  settle(command: number, result: object, fault?: string) {
    const waiting = this.#waiting.get(command);
    this.#waiting.delete(command);
    if (fault === undefined) waiting?.resolve(result);
    else waiting?.reject(new Error(`${waiting.method}: ${fault}`));
  }

  close() {
    this.closed = true;
    for (const { method, reject } of this.#waiting.values()) reject(new PageGone(`${method}: the page has gone.`));
    this.#waiting.clear();
  }
}
