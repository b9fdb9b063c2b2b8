import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Page } from 'playwright-core';

/** Serves what a page shows as plain HTML, with its styles, fonts and pictures but without any script. */
export async function serveStill(page: Page) {
  const html = await page.evaluate(() => {
    const copy = document.documentElement.cloneNode(true) as Element;
    for (const script of copy.querySelectorAll('script, [rel=modulepreload], [as=script]')) script.remove();
    return `<!doctype html>${copy.outerHTML}`;
  });
  const server = createServer(async ({ url = '/' }, response) => {
    if (url.split('?')[0] === '/') {
      response.writeHead(200, { 'content-type': 'text/html' }).end(html);
      return;
    }
    const file = await fetch(new URL(url, page.url()));
    const kept = ['content-type', 'cache-control'].flatMap(name => {
      const value = file.headers.get(name);
      return value ? [[name, value]] : [];
    });
    response.writeHead(file.status, Object.fromEntries(kept)).end(await file.bytes());
  });
  await once(server.listen(0, '127.0.0.1'), 'listening');
  return { address: `http://127.0.0.1:${(server.address() as AddressInfo).port}/`, stop: () => server.close() };
}
