import { setTimeout as wait } from 'node:timers/promises';
import type { RealtimeService } from '../realtime/realtimeService.ts';
import type { Reply } from './exchange.ts';
import type { HttpServer } from './httpServer.ts';

interface Fault {
  route: string;
  meet(): Promise<Reply | 'no reply' | 'passed'>;
}

/** Ends the trouble that it was answered for. */
type Mend = () => void;

/**
 * Lets requests go wrong, for tests. A route is any part of `METHOD /path`, such as `rpc/send_message` or
 * `GET /rest/v1/messages`. The client repeats reads by itself after 503 and 520.
 */
export class Trouble {
  readonly #server: HttpServer;
  readonly #faults = new Set<Fault>();
  /** How many more replies of each route get lost. */
  readonly #unanswered = new Map<string, number>();
  readonly #repeated = new Set<string>();
  readonly #realtime: RealtimeService;

  constructor(server: HttpServer, realtime: RealtimeService) {
    this.#server = server;
    this.#realtime = realtime;
  }

  /** The realtime connections end; clients come back by themselves. */
  closeSockets(): void {
    this.#realtime.closeSockets();
  }

  /** The realtime channels end and the connections stay; clients don't come back by themselves. */
  closeChannels(): void {
    this.#realtime.closeChannels();
  }

  delay(route: string, milliseconds: number): Mend {
    return this.#add({ route, meet: () => wait(milliseconds, 'passed' as const) });
  }

  /** The next such request waits on its way until the answer is called, however busy the machine is. Others pass it. */
  hold(route: string): Mend {
    const { promise, resolve } = Promise.withResolvers<'passed'>();
    const letPass = this.#add({
      route,
      meet() {
        letPass();
        return promise;
      },
    });
    return () => {
      letPass();
      resolve('passed');
    };
  }

  refuse(route: string, status: number, body?: unknown): Mend {
    return this.#add({ route, meet: async () => ({ status, body }) });
  }

  /** The connection ends without a reply, as if the network had failed. */
  drop(route: string): Mend {
    return this.#add({ route, meet: async () => 'no reply' });
  }

  /** What is asked for is done, and the connection ends before anybody hears of it: each time, or as often as said. */
  loseReply(route: string, times = Number.POSITIVE_INFINITY): Mend {
    this.#unanswered.set(route, times);
    return () => this.#unanswered.delete(route);
  }

  /**
   * Does what is asked for twice, and answers once: browsers repeat a request by themselves when a kept connection breaks
   * off, whatever it changes.
   */
  repeat(route: string): Mend {
    this.#repeated.add(route);
    return () => this.#repeated.delete(route);
  }

  isRepeated(line: string): boolean {
    return [...this.#repeated].some(route => line.includes(route));
  }

  losesReply(line: string): boolean {
    const [route, times] = [...this.#unanswered].find(([route, times]) => times > 0 && line.includes(route)) ?? [];
    if (route === undefined || times === undefined) return false;
    this.#unanswered.set(route, times - 1);
    return true;
  }

  /** Nobody is reached until the answer is called; then everything is as before, on the same port. */
  async outage(): Promise<() => Promise<void>> {
    this.closeSockets();
    await this.#server.close();
    return async () => {
      await this.#server.listen();
    };
  }

  /** What a request meets on its way, if anything. */
  async meet(line: string): Promise<Reply | 'no reply' | 'passed'> {
    for (const { route, meet } of this.#faults) {
      const met = line.includes(route) ? await meet() : 'passed';
      if (met !== 'passed') return met;
    }
    return 'passed';
  }

  #add(fault: Fault): Mend {
    this.#faults.add(fault);
    return () => this.#faults.delete(fault);
  }
}
