import { once } from 'node:events';
import { cpSync, mkdtempSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startHost } from '../shell/startHost.ts';

const hosted = 'https://backend.example';

/** Stands for the hosted backend. It never answers `client-config`. */
const backend = createServer((request, response) => {
  if (request.url !== '/functions/v1/client-config')
    response.writeHead(200, { 'set-cookie': 'a=b', 'x-request-id': '7' }).end(`Answer to ${request.url}`);
});
let folder: string;
let application: ReturnType<typeof startHost>;
let page: Page;

beforeAll(async () => {
  folder = mkdtempSync(join(tmpdir(), 'installed-'));
  cpSync('dist', join(folder, 'dist'), { recursive: true });
  for (const name of ['assets', 'node_modules', 'package.json']) symlinkSync(resolve(name), join(folder, name));
  writeFileSync(join(folder, 'dist/zuvan-api-origin.json'), JSON.stringify({ origin: hosted }));
  await once(backend.listen(0, '127.0.0.1'), 'listening');

  application = startHost(join(folder, 'dist/desktop/main.js'), { unseen: true, packaged: true });
  page = await application.page();
  await application.desktop.evaluate(
    ({ session }, hosted, address) =>
      session.defaultSession.protocol.handle('https', ({ url }) => fetch(url.replace(hosted, address))),
    hosted,
    `http://127.0.0.1:${(backend.address() as AddressInfo).port}`,
  );
}, 30_000);

afterAll(async () => {
  await application.stop();
  backend.closeAllConnections();
  backend.close();
  rmSync(folder, { recursive: true });
});

/** As any part of the product does it, at the address that the pages were built with. */
const call = (route: string) =>
  page.evaluate(
    address =>
      fetch(address).then(
        async reply => [[...reply.headers], await reply.text()],
        error => error.code ?? String(error),
      ),
    `http://127.0.0.1:55421/functions/v1/${route}`,
  );

test('the page of an installed application reaches serverless functions through the host alone', async () => {
  await page.locator('#root > *').first().waitFor();
  const unanswered = call('client-config').catch(() => 'left with its page');
  expect(await call('health?a=b')).toEqual([[['x-request-id', '7']], 'Answer to /functions/v1/health?a=b']);
  expect(await call('unknown')).toBe('PATH_NOT_ALLOWED');
  expect(await call('registration-gateway')).toBe('METHOD_NOT_ALLOWED');
  await page.goto(`${page.url()}?window=other`);
  expect(await call('health')).toBe('UNTRUSTED_IPC_SENDER');
  expect(await unanswered).toBe('left with its page');
});
