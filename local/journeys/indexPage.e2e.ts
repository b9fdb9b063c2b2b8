/*
 * Checks the page that the build produces: the theme in its first frame, its content policy, the
 * build it names and the weight of its first scripts. Most tests look at one unseen application,
 * while the installed one is started and stopped within its own test. The first test leaves its
 * request filter in place and the page reloaded under it, so the second meets a page whose own
 * scripts were cancelled. The last test reads `dist` from the disk and needs a finished build
 * there.
 */
import { readFileSync } from 'node:fs';
import { gzipSync } from 'node:zlib';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { rewriteIndexCsp } from '../../desktop/verification/rewriteIndexCsp.ts';
import { runApplication } from '../shell/runApplication.ts';

let application: Awaited<ReturnType<typeof runApplication>>;
let page: Page;

beforeAll(async () => {
  application = await runApplication({ unseen: true });
  page = await application.page();
  await page.waitForLoadState();
});

afterAll(() => application.stop());

test('the first frame has the stored theme, however late the script that reads it', async () => {
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Network.enable');
  // With the cache off, the reload requests the scripts anew, so the filter below gets to see
  // them.
  await devTools.send('Network.setCacheDisabled', { cacheDisabled: true });
  // A request waits until `decide` is called. The theme script is held for 200 ms, long enough for
  // a frame to be drawn without it if the page didn't wait.
  await application.desktop.evaluate(({ session }) =>
    session.defaultSession.webRequest.onBeforeRequest({ urls: ['*://*/*.js'] }, ({ url }, decide) => {
      // The product's own scripts would set the theme again.
      if (url.includes('/theme-bootstrap.js')) setTimeout(() => decide({}), 200);
      else decide({ cancel: true });
    }),
  );
  // Runs before the page's own scripts at the next load. The id records the theme once, at the
  // first frame, so a theme set later can't improve the result: it would stay `first-undefined`.
  await page.addInitScript(() => {
    localStorage.setItem('zuvan-settings', '{"appearanceSettings":{"themeMode":"dark"}}');
    requestAnimationFrame(() => {
      document.documentElement.id = `first-${document.documentElement.dataset.theme}`;
    });
  });
  await page.reload();
  await expect.poll(() => page.evaluate(() => document.documentElement.id)).toBe('first-dark');
});

test('the page runs nothing foreign and connects to its own services only', async () => {
  const backend = 'http://127.0.0.1:55421';
  const blocked = await page.evaluate(async backend => {
    const blocked: string[] = [];
    document.addEventListener('securitypolicyviolation', event => {
      blocked.push(`${event.effectiveDirective} ${event.blockedURI}`);
    });
    // Both requests may fail without ending the run, as only reported violations count. The
    // backend needn't answer; it just must not appear in the list.
    await Promise.allSettled([fetch(`${backend}/`), fetch('https://elsewhere.example/')]);
    const script = document.createElement('script');
    script.textContent = 'document.title = "foreign"';
    const picture = new Image();
    picture.src = 'https://elsewhere.example/picture.png';
    document.head.append(script, picture);
    // Waits until the picture has been refused. If it loaded instead, this promise would stay
    // pending and the test would time out.
    await new Promise(done => picture.addEventListener('error', done));
    return blocked;
  }, backend);
  expect(blocked).toEqual([
    'connect-src https://elsewhere.example/',
    'script-src-elem inline',
    'img-src https://elsewhere.example/picture.png',
  ]);
  // The inline script would have changed the title, so the title shows that it didn't run.
  expect(await page.title()).toBe('Corvela');
});

test('the page tells its build, and a verification run can narrow its policy', async () => {
  const html = await (await fetch(application.address)).text();
  // The policy has to be the first thing in the head, because a policy in a meta element doesn't
  // cover what stands before it. `&#39;` is the escaped apostrophe.
  expect(html).toMatch(/<head>\s*<meta http-equiv="Content-Security-Policy" content="default-src &#39;self&#39;/);
  expect(html).toMatch(/<meta name="zuvan-version" content="\d+\.\d+\.\d+[^"]*" \/>/);
  expect(html).toMatch(/<meta name="zuvan-channel" content="(dev|beta|rc|stable)" \/>/);
  expect(html).toMatch(/<meta name="zuvan-source-manifest" content="[\da-f]{64}" \/>/);
  expect(rewriteIndexCsp(html, 'http://localhost:4000')).toMatchObject({ ok: true });
});

test('an installed application opens its page from files, and no file but its own', async () => {
  const installed = await runApplication({ unseen: true, packaged: true });
  try {
    const page = await installed.page();
    await expect.poll(() => page.locator('#root > *').count()).toBeGreaterThan(0);
    expect(page.url()).toMatch(/^file:.*\/dist\/index\.html$/);
    // Seen from `dist/index.html`, the first lies beside the page, the second in the `assets`
    // folder next to `dist`, and the third on another host.
    const pictures = ['./favicon.ico', '../assets/brand/app-icon.png', 'file://elsewhere.example/picture.png'];
    const shown = await page.evaluate(
      pictures =>
        Promise.all(
          pictures.map(src => {
            // `decode` rejects if the picture can't be loaded. Both outcomes become a boolean, so
            // one refusal doesn't hide the other results.
            const picture = Object.assign(new Image(), { src });
            return picture.decode().then(
              () => true,
              () => false,
            );
          }),
        ),
      pictures,
    );
    expect(shown).toEqual([true, false, false]);
  } finally {
    await installed.stop();
  }
});

test('the scripts that come before the first screen are few', () => {
  // Takes the scripts that the HTML names and adds up their sizes, each compressed on its own.
  const scripts = readFileSync('dist/index.html', 'utf8').match(/assets\/[\w-]+\.js/g) ?? [];
  const size = scripts.reduce((sum, script) => sum + gzipSync(readFileSync(`dist/${script}`)).length, 0);
  // One import of the workspace brings more than the difference to the 250 kB that are wanted.
  expect(size).toBeLessThan(260_000);
  // If the pattern found no script, the sum would be 0 and pass the upper limit; this lower one
  // catches that.
  expect(size).toBeGreaterThan(100_000);
});
