import { once } from 'node:events';
import { createServer, type RequestListener } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { net } from 'electron';

/** A service on this machine that stands for any other: `fetch` takes the addresses of that one. */
export async function startService(answer: RequestListener) {
  const server = createServer(answer).listen(0, '127.0.0.1');
  await once(server, 'listening');
  const origin = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
  return {
    origin,
    fetch: ((address: string, init?: RequestInit) => {
      const { pathname, search } = new URL(address);
      return fetch(origin + pathname + search, init);
    }) as typeof net.fetch,
    stop() {
      server.closeAllConnections();
      server.close();
    },
  };
}
