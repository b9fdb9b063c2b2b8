import type { Readable, Writable } from 'node:stream';
import { DevToolsSession } from './DevToolsSession.ts';

interface Message {
  id?: number;
  sessionId?: string;
  method: string;
  params: object;
  result: object;
  error?: { message: string };
}

/** Chromium's DevTools protocol over a pair of pipes: JSON messages that end with a zero byte. */
export class DevToolsPipe {
  readonly browser: DevToolsSession;
  #sessions = new Map<string | undefined, DevToolsSession>();
  #output: Writable;
  #begun: Buffer[] = [];
  #commands = 0;

  constructor(output: Writable, input: Readable) {
    this.#output = output;
    this.browser = this.session();
    // Both ends close when the browser ends; whoever started it hears of that.
    output.on('error', () => this.close());
    input.on('error', () => this.close());
    input.on('close', () => this.close());
    input.on('data', (part: Buffer) => this.#read(part));
  }

  session(id?: string): DevToolsSession {
    const known = this.#sessions.get(id);
    if (known) return known;
    const session = new DevToolsSession((method, params) => {
      const command = ++this.#commands;
      this.#output.write(`${JSON.stringify({ id: command, method, params, sessionId: id })}\0`);
      return command;
    });
    this.#sessions.set(id, session);
    return session;
  }

  endSession(id: string) {
    this.#sessions.get(id)?.close();
    this.#sessions.delete(id);
  }

  close() {
    for (const session of this.#sessions.values()) session.close();
  }

  #read(part: Buffer) {
    let start = 0;
    for (let end = part.indexOf(0); end >= 0; end = part.indexOf(0, start)) {
      this.#begun.push(part.subarray(start, end));
      const text = Buffer.concat(this.#begun).toString();
      this.#begun = [];
      start = end + 1;
      this.#receive(JSON.parse(text));
    }
    if (start < part.length) this.#begun.push(part.subarray(start));
  }

  #receive(message: Message) {
    const session = this.#sessions.get(message.sessionId);
    if (message.id === undefined) session?.announce(message.method, message.params);
    else session?.settle(message.id, message.result, message.error?.message);
  }
}
