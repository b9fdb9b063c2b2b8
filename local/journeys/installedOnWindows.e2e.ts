/*
 * Runs the application as if installed on Windows and checks what its host lets through: calls
 * from the page to serverless functions, the game that runs, and updates. A local HTTP server
 * plays both the backend and the update feed, and tells them apart by path, since the host's HTTPS
 * requests are led to it with their paths kept. The tests share one application and one page. The
 * update test has to be the last, because it ends with the application quitting to install.
 */
import { createHash } from 'node:crypto';
import { once } from 'node:events';
import { appendFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { dirname, join } from 'node:path';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { DesktopBridge } from '../../desktop/contract/bridge.ts';
import { installOnWindows } from './installOnWindows.ts';

declare const zuvanDesktop: DesktopBridge;

/**
 * The version is above the 2.4.0 that `installOnWindows` writes into the package, so the feed has
 * something newer to offer.
 */
const installerName = 'Corvela-Setup-2.5.0-stable-Windows-x64.exe';
/**
 * The server reads both values at the time of a request, so a test changes the offer by assigning
 * them.
 */
let installer = '';
let announcedDigest = '';

/** Stands for the hosted backend, which never answers `client-config`, and for the feed of updates. */
const services = createServer(({ url }, response) => {
  // The feed file is matched by its beginning, so a query after its name does no harm. It is
  // written as JSON, which is valid YAML as well.
  if (url === `/updates/${installerName}`) response.end(installer);
  else if (url?.startsWith('/updates/latest.yml'))
    response.end(JSON.stringify({ version: '2.5.0', files: [{ url: installerName, sha512: announcedDigest }] }));
  else if (url !== '/functions/v1/client-config')
    response.writeHead(200, { 'set-cookie': 'a=b', 'x-request-id': '7' }).end(`Answer to ${url}`);
});

let application: ReturnType<typeof installOnWindows>;
let page: Page;

beforeAll(async () => {
  // Port 0 lets the system choose a free one, which is known only once the server listens.
  await once(services.listen(0, '127.0.0.1'), 'listening');
  application = installOnWindows('https://backend.example', 'https://corvela.example/updates/');
  page = await application.page();
  await application.desktop.evaluate(
    ({ session }, address) => {
      // electron-updater makes its requests in a session of its own, so that one needs the handler
      // too. Scheme and host are replaced; path and query stay.
      for (const each of [session.defaultSession, session.fromPartition('electron-updater', { cache: false })])
        each.protocol.handle('https', ({ url }) => fetch(url.replace(/^https:..[^/]+/, address)));
    },
    `http://127.0.0.1:${(services.address() as AddressInfo).port}`,
  );
  await application.desktop.evaluate(() => {
    // The real timer is kept for the replacement to call. A wait of exactly 60,000 ms becomes 10
    // ms, and others keep their length.
    const { setTimeout } = globalThis;
    // Who signed the application is asked again after a minute.
    const soon = (run: (...given: unknown[]) => void, time: number, ...given: unknown[]) =>
      setTimeout(run, time === 60_000 ? 10 : time, ...given);
    Object.assign(globalThis, { setTimeout: soon });
  });
});

afterAll(async () => {
  await application.remove();
  // The request for `client-config` is left without an answer, and `close` alone would wait for
  // its connection.
  services.closeAllConnections();
  services.close();
});

/** As any part of the product does it, at the address that the pages were built with. */
const call = (route: string, body?: string) =>
  page.evaluate(
    ([address, body]) =>
      fetch(address, body === null ? {} : { method: 'POST', body }).then(
        async reply => [[...reply.headers], await reply.text()],
        error => error.code ?? String(error),
      ),
    [`http://127.0.0.1:55421/functions/v1/${route}`, body ?? null] as const,
  );

test('the page reaches serverless functions through the host alone', async () => {
  await page.locator('#root > *').first().waitFor({ state: 'attached' });
  const address = page.url();
  await application.desktop.evaluate(() => {
    const { timeout } = AbortSignal;
    // Shortens the host's time limits to a tenth, so a limit of 10,000 ms would run out after
    // 1,000.
    AbortSignal.timeout = time => timeout(time / 10);
  });
  // Not awaited yet: it hangs while the calls below are answered. `call` turns a failed fetch into
  // a value, so nothing is left unhandled meanwhile.
  const unanswered = call('client-config');
  // The whole list of headers is compared. The server also sends a cookie, which must not arrive.
  expect(await call('health?a=b')).toEqual([[['x-request-id', '7']], 'Answer to /functions/v1/health?a=b']);
  expect(await call('unknown')).toBe('PATH_NOT_ALLOWED');
  expect(await call('registration-gateway')).toBe('METHOD_NOT_ALLOWED');
  // One byte more than 64 × 1024.
  expect(await call('health', 'a'.repeat(65_537))).toBe('BODY_TOO_LARGE');
  // Has to be awaited before the page navigates, as that would end the pending call in a different
  // way.
  expect(await unanswered).toBe('REQUEST_TIMEOUT');
  // The same page with another query is already refused, so the host goes by more than the file.
  // The way back matters to the tests that follow.
  await page.goto(`${address}?window=other`);
  expect(await call('health')).toBe('UNTRUSTED_IPC_SENDER');
  await page.goto(address);
});

test('the host knows the game that runs', async () => {
  // The PowerShell script from `installOnWindows` reports a process `cs2`, which must come out as
  // a game with its full name.
  expect(await page.evaluate(() => zuvanDesktop.activity.getSnapshot())).toMatchObject({
    snapshot: { kind: 'game', statusText: 'Counter-Strike 2 oynuyor' },
  });
});

test('only what the publisher signed is installed, and only when the person wants it', async () => {
  const { desktop, downloads, openFeed, startedInstaller, ended } = application;
  // Sets what the feed serves and the digest it announces. With one argument they agree; a second
  // one gives the digest of another text, as if the download had been damaged.
  const offer = (content: string, announced = content) => {
    installer = content;
    announcedDigest = createHash('sha512').update(announced).digest('base64');
  };
  // A state comes back as a pair of status and message, a refusal as a bare code, so neither can
  // pass for the other.
  const ask = (question: 'getState' | 'check' | 'install') =>
    page.evaluate(async question => {
      const answer = await zuvanDesktop.updates[question]();
      return answer.ok ? [answer.state.status, answer.state.message] : answer.error;
    }, question);
  const state = () => ask('getState');
  const restart = { response: 1, checkboxChecked: false };

  // Damaged on its way.
  offer('An installer by Corvela', 'Something else');
  // The signature script waits for this file, so the first offer is in place before the
  // application has its signer. Its first question then fails, and the next follows after the
  // shortened minute.
  openFeed();
  await expect.poll(state).toEqual(['download_failed', 'Update download failed. No package was installed.']);

  // The digest is right this time, but the text lacks `by Corvela`, so the script names another
  // signer.
  offer('An installer by somebody');
  await ask('check');
  const trouble = 'The update service reported a problem. Your current version is unchanged.';
  await expect.poll(state).toEqual(['download_failed', trouble]);

  offer('An installer by Corvela');
  await ask('check');
  const ready = ['ready_to_install', 'Update 2.5.0 is ready. Restart Corvela to install.'];
  await expect.poll(state).toEqual(ready);
  // No answer is prepared, so the question is asked and the update stays ready.
  await ask('install');
  await expect.poll(() => desktop.recorded('dialog.showMessageBox')).toHaveLength(1);
  expect(await state()).toEqual(ready);

  // The changed file still contains `by Corvela`, so the signature script would accept it. The
  // content itself has to be checked again just before installing.
  appendFileSync(join(downloads, installerName), 'and somebody');
  await desktop.answerDialog('showMessageBox', restart);
  await ask('install');
  const failed = 'Update installation failed. The current app remains unchanged.';
  await expect.poll(state).toEqual(['install_failed', failed]);
  expect(startedInstaller()).toBe('');

  // The offer is unchanged, so a new check has to replace the spoiled download and make the update
  // ready again.
  await ask('check');
  await expect.poll(state).toEqual(ready);
  await desktop.answerDialog('showMessageBox', restart);
  // A page that wants to ask its person first holds up no update.
  await page.evaluate(() => zuvanDesktop.closing.wish('ask'));
  // The answer may find the page gone.
  await ask('install').catch(() => {});
  expect(await ended).toBe(0);
  const parameters = `--updated --force-run /D=${dirname(process.execPath)}`;
  // The record is written by a process of its own, which may finish after the application has
  // ended.
  await expect.poll(startedInstaller).toBe(`${join(downloads, installerName)} ${parameters}`);
});
