import { SignalRequest, SignalResponse } from '@livekit/protocol';
import type { WebSocket } from 'ws';

export type Response = NonNullable<NonNullable<ConstructorParameters<typeof SignalResponse>[0]>['message']>;
export type Request = SignalRequest['message'];

/** What server and client say to each other besides media. A client that loses the connection may come back to it. */
export class SignalLink {
  readonly #answer: (request: Request) => void;
  /** What couldn't be said while the client was away. */
  readonly #waiting: SignalResponse[] = [];
  #socket: WebSocket | undefined;
  #awaySince = Date.now();

  constructor(answer: (request: Request) => void) {
    this.#answer = answer;
  }

  attach(socket: WebSocket, greeting: Response): void {
    this.#socket?.close();
    this.#socket = socket;
    socket.on('message', (data: Buffer) => {
      if (this.#socket === socket) this.#answer(SignalRequest.fromBinary(data).message);
    });
    socket.on('close', () => {
      if (this.#socket !== socket) return;
      this.#socket = undefined;
      this.#awaySince = Date.now();
    });
    for (const response of [new SignalResponse({ message: greeting }), ...this.#waiting.splice(0)]) {
      socket.send(response.toBinary());
    }
  }

  send(message: Response): void {
    const response = new SignalResponse({ message });
    if (this.#socket) this.#socket.send(response.toBinary());
    else this.#waiting.push(response);
  }

  isAwayFor(milliseconds: number): boolean {
    return !this.#socket && Date.now() - this.#awaySince > milliseconds;
  }

  /** Leaves the last words time to arrive. */
  close(): void {
    const socket = this.#socket;
    setTimeout(() => socket?.close(), 200).unref();
  }
}
