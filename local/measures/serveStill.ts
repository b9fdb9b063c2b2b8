import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Page } from 'playwright-core';

const lasting = { 'cache-control': 'max-age=31536000, immutable' };
/** Beside those that it holds, so that what they name is found. */
const allStyles = '/assets/still.css';

/** Serves what a page shows as plain HTML: without any script, and with its styles in one file. */
export async function serveStill(page: Page) {
  const { html, addresses } = await page.evaluate(place => {
    const copy = document.documentElement.cloneNode(true) as Element;
    for (const script of copy.querySelectorAll('script, [rel=modulepreload], [as=script]')) script.remove();
    const styles = [...copy.querySelectorAll<HTMLLinkElement>('[rel=stylesheet]')];
    const addresses = styles.map(({ href }) => href);
    styles.shift()?.setAttribute('href', place);
    for (const style of styles) style.remove();
    return { html: `<!doctype html>${copy.outerHTML}`, addresses };
  }, allStyles);
  const styles = await Promise.all(addresses.map(async address => (await fetch(address)).text()));

  const server = createServer(async ({ url = '/' }, response) => {
    if (url.split('?')[0] === '/') response.writeHead(200, { 'content-type': 'text/html' }).end(html);
    else if (url === allStyles)
      response.writeHead(200, { 'content-type': 'text/css', ...lasting }).end(styles.join('\n'));
    else {
      const file = await fetch(new URL(url, page.url()));
      const type = file.headers.get('content-type') ?? '';
      response.writeHead(file.status, { 'content-type': type, ...lasting }).end(await file.bytes());
    }
  });
  await once(server.listen(0, '127.0.0.1'), 'listening');
  return { address: `http://127.0.0.1:${(server.address() as AddressInfo).port}/`, stop: () => server.close() };
}
