import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Page, Request } from 'playwright-core';

const lasting = { 'cache-control': 'max-age=31536000, immutable' };
/** Beside those that it holds, so that what they name is found. */
const allStyles = '/assets/still.css';

const showing = '/still.js';

/**
 * Serves what a page shows as plain HTML, with its styles in one file. The picture appears once the backend has answered
 * the question that the page must ask before it may show anything, and there is no script but for that.
 */
export async function serveStill(page: Page, question: Request) {
  const { html, addresses } = await page.evaluate(
    ([place, showing]) => {
      const copy = document.documentElement.cloneNode(true) as Element;
      for (const script of copy.querySelectorAll('script, [rel=modulepreload], [as=script]')) script.remove();
      const body = copy.querySelector('body')!;
      body.innerHTML = `<template>${body.innerHTML}</template>`;
      const styles = [...copy.querySelectorAll<HTMLLinkElement>('[rel=stylesheet]')];
      const addresses = styles.map(({ href }) => href);
      styles.shift()?.setAttribute('href', place);
      for (const style of styles) style.remove();
      const script = Object.assign(document.createElement('script'), { type: 'module', src: showing });
      copy.querySelector('head')!.append(script);
      return { html: `<!doctype html>${copy.outerHTML}`, addresses };
    },
    [allStyles, showing] as const,
  );
  const styles = await Promise.all(addresses.map(async address => (await fetch(address)).text()));

  const { apikey, authorization, accept } = question.headers();
  const asked = {
    method: question.method(),
    headers: { apikey, authorization, accept, 'content-type': 'application/json' },
    body: question.postData(),
  };
  const script = `
    await (await fetch('${question.url()}', ${JSON.stringify(asked)})).text();
    document.body.append(document.querySelector('template').content);`;

  const server = createServer(async ({ url = '/' }, response) => {
    if (url.split('?')[0] === '/') response.writeHead(200, { 'content-type': 'text/html' }).end(html);
    else if (url === allStyles)
      response.writeHead(200, { 'content-type': 'text/css', ...lasting }).end(styles.join('\n'));
    else if (url === showing) response.writeHead(200, { 'content-type': 'text/javascript', ...lasting }).end(script);
    else {
      const file = await fetch(new URL(url, page.url()));
      const type = file.headers.get('content-type') ?? '';
      response.writeHead(file.status, { 'content-type': type, ...lasting }).end(await file.bytes());
    }
  });
  await once(server.listen(0, '127.0.0.1'), 'listening');
  return { address: `http://127.0.0.1:${(server.address() as AddressInfo).port}/`, stop: () => server.close() };
}
