import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';

/** An empty page at each address, so that only the test itself uses the host. The query "?away" leads to another site. */
export async function servePlainPages() {
  const server = createServer(({ url }, response) => {
    if (url === '/?away') response.writeHead(302, { location: 'https://elsewhere.example/' });
    else response.writeHead(200, { 'content-type': 'text/html' });
    response.end();
  });
  await once(server.listen(0, '127.0.0.1'), 'listening');
  return {
    address: `http://127.0.0.1:${(server.address() as AddressInfo).port}/`,
    stop: () => server.close(),
  };
}
