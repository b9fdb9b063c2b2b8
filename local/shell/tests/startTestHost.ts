import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import { type HostLaunch, startHost } from '../startHost.ts';
import type { HostGlobals } from './host.ts';

declare const events: HostGlobals['events'];

/** Serves a few pages and opens the first of them in the test's own host. */
export async function startTestHost(launch: HostLaunch = {}) {
  const requested: string[] = [];
  const server = createServer(({ url: path = '' }, response) => {
    requested.push(path);
    const moved = { '/away': '/forbidden', '/away.exe': '/setup.exe' }[path];
    if (moved) response.writeHead(302, { location: moved });
    else if (/\.\w+$/.test(path)) {
      response.writeHead(200, { 'content-type': 'text/csv; charset=utf-8', 'content-disposition': 'attachment' });
    } else response.writeHead(200, { 'content-type': 'text/html' });
    response.end('<title>still</title><script>document.title = "scripted"</script><body>A page');
  });
  await once(server.listen(0, '127.0.0.1'), 'listening');
  const address = `http://127.0.0.1:${(server.address() as AddressInfo).port}/`;
  const host = startHost(join(import.meta.dirname, 'host.ts'), {
    unseen: true,
    ...launch,
    environment: { PAGE_ADDRESS: address, ...launch.environment },
  });
  return {
    ...host,
    requested,
    /** What the host noted under a name. */
    async noted(name: string) {
      const all = await host.desktop.evaluate(() => events);
      return all.filter(([first]) => first === name).map(([, ...details]) => details);
    },
    async stop() {
      await host.stop();
      server.close();
      server.closeAllConnections();
    },
  };
}
