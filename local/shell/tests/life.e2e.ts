import { existsSync, mkdtempSync, readdirSync, readFileSync, readlinkSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { expect, test } from 'vitest';
import { findChromium } from '../findChromium.ts';
import { startHost } from '../startHost.ts';
import type { HostGlobals } from './host.ts';
import { startTestHost } from './startTestHost.ts';

declare const open: HostGlobals['open'];

type Host = Awaited<ReturnType<typeof startTestHost>>;

async function withHost(use: (host: Host, userData: string) => Promise<void>) {
  const userData = mkdtempSync(join(tmpdir(), 'shell-test-'));
  const host = await startTestHost({ userData });
  try {
    await expect.poll(() => host.noted('ready-to-show')).toEqual([['first', true]]);
    await use(host, userData);
  } finally {
    await host.stop();
    rmSync(userData, { recursive: true });
  }
}

test('windows appear, hide and close as the host says', () =>
  withHost(async ({ desktop, noted }) => {
    /** What the newest window's page says about itself. */
    const look = () =>
      desktop.evaluate(({ BrowserWindow }) => {
        const page = BrowserWindow.getAllWindows().at(-1)?.webContents;
        return page?.executeJavaScript('[innerWidth, innerHeight, screenX, screenY, document.visibilityState]');
      });
    expect(await look()).toEqual([640, 480, 40, 30, 'visible']);

    await desktop.evaluate(() => void open('second', { show: false, width: 500, height: 300, minWidth: 600 }));
    await expect.poll(() => noted('ready-to-show')).toContainEqual(['second', false]);
    await expect.poll(look).toContain('hidden');
    await desktop.evaluate(({ BrowserWindow }) => BrowserWindow.getAllWindows().at(-1)?.maximize());
    await expect.poll(look).toEqual([1920, 1040, 0, 0, 'visible']);
    await desktop.evaluate(({ BrowserWindow }) => BrowserWindow.getAllWindows().at(-1)?.minimize());
    await expect.poll(look).toContain('hidden');
    await desktop.evaluate(({ BrowserWindow }) => {
      const window = BrowserWindow.getAllWindows().at(-1);
      window?.restore();
      window?.unmaximize();
    });
    await expect.poll(look).toEqual([600, 300, 660, 370, 'visible']);

    await desktop.evaluate(({ BrowserWindow }) => {
      const [first, second] = BrowserWindow.getAllWindows();
      second?.hide();
      second?.once('close', event => event.preventDefault());
      second?.close();
      first?.close();
    });
    await expect
      .poll(() => desktop.windows())
      .toMatchObject([{ url: expect.stringMatching(/second$/), visible: false }]);
    expect(await noted('window-all-closed')).toEqual([]);
    await desktop.evaluate(({ BrowserWindow }) => BrowserWindow.getAllWindows()[0]?.close());
    await expect.poll(() => noted('window-all-closed')).toEqual([[]]);
  }));

test('a second start hands its words over, unless it has a folder of its own', () =>
  withHost(async ({ noted }, userData) => {
    const [second, other] = await Promise.all([
      startTestHost({ userData, parameters: ['app://invitation'] }),
      startTestHost({ parameters: ['app://invitation'] }),
    ]);
    expect(await second.ended).toBe(0);
    await expect.poll(() => noted('second-instance')).toEqual([['app://invitation', { greeting: 'hello' }]]);
    await expect.poll(() => other.desktop.windows()).toHaveLength(1);
    await Promise.all([second.stop(), other.stop()]);
    expect(await other.ended).toBe(0);
  }));

/** The processes that work in a folder. */
const workingIn = (folder: string) =>
  readdirSync('/proc').filter(id => {
    const file = `/proc/${id}/cmdline`;
    return /^\d+$/.test(id) && existsSync(file) && readFileSync(file, 'utf8').includes(folder);
  });

test('what a page stores while it closes is kept, even if the disk keeps the browser waiting', async () => {
  const userData = mkdtempSync(join(tmpdir(), 'shell-test-'));
  const page = pathToFileURL(join(userData, 'page.html')).href;
  writeFileSync(join(userData, 'page.html'), '<script>onpagehide = () => (localStorage.end = "seen")</script>');
  async function openPage() {
    const host = await startTestHost({ userData });
    await expect.poll(() => host.noted('ready-to-show')).toHaveLength(1);
    const run = (script: string) =>
      host.desktop.evaluate(
        async ({ BrowserWindow }, [page, script]) => {
          const [window] = BrowserWindow.getAllWindows();
          if (window?.webContents.getURL() !== page) await window?.loadURL(page);
          return window?.webContents.executeJavaScript(script);
        },
        [page, script] as const,
      );
    return { host, run };
  }
  const first = await openPage();
  await first.run('localStorage.begin = "seen"');
  const storage = workingIn(userData).find(id =>
    readFileSync(`/proc/${id}/cmdline`, 'utf8').includes('StorageService'),
  );
  process.kill(Number(storage), 'SIGSTOP');
  setTimeout(() => process.kill(Number(storage), 'SIGCONT'), 1_000);
  await first.host.stop();
  const second = await openPage();
  expect(await second.run('[localStorage.begin, localStorage.end]')).toEqual(['seen', 'seen']);
  await second.host.stop();
  rmSync(userData, { recursive: true });
});

const ends: [number, boolean, (host: Host, userData: string) => unknown][] = [
  [7, false, ({ desktop }) => desktop.evaluate(({ app }) => app.exit(7))],
  [0, true, ({ desktop }) => desktop.evaluate(({ app }) => app.quit())],
  [
    0,
    true,
    // Whoever wants to begin afresh may delete the folder before they quit.
    ({ desktop }, userData) => {
      rmSync(join(userData, 'instance-inbox'), { recursive: true });
      return desktop.evaluate(({ app }) => app.quit());
    },
  ],
  [0, false, ({ desktop }) => desktop.logOff()],
  [1, false, ({ process }) => process.kill('SIGKILL')],
];

test('whatever ends the host, it ends with its exit code and leaves no process behind', () =>
  Promise.all(
    ends.map(([code, asks, end]) =>
      withHost(async (host, userData) => {
        expect(workingIn(userData).length).toBeGreaterThan(1);
        await end(host, userData);
        expect(await host.ended).toBe(code);
        expect(existsSync(join(userData, 'before-quit'))).toBe(asks);
        await expect.poll(() => workingIn(userData)).toEqual([]);
      }),
    ),
  ));

test('a start waits for the browser that a killed host has left behind', () =>
  withHost(async (host, userData) => {
    const browser = Number(
      workingIn(userData).find(id => readlinkSync(`${userData}/Chromium/SingletonLock`).endsWith(`-${id}`)),
    );
    process.kill(browser, 'SIGSTOP');
    host.process.kill('SIGKILL');
    await host.ended;
    setTimeout(() => process.kill(browser, 'SIGCONT'), 4_000);
    const next = await startTestHost({ userData });
    await expect.poll(() => next.noted('ready-to-show')).toEqual([['first', true]]);
    await next.stop();
  }));

test('a browser that ends before it has begun is started once more', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'shell-test-'));
  const browser = join(folder, 'browser');
  const script = `#!/bin/sh\nmkdir ${folder}/begun 2>/dev/null && exit 5\nexec ${findChromium()} "$@"\n`;
  writeFileSync(browser, script, { mode: 0o755 });
  const host = await startTestHost({ environment: { CHROMIUM: browser } });
  await expect.poll(() => host.noted('ready-to-show')).toEqual([['first', true]]);
  expect(existsSync(join(folder, 'begun'))).toBe(true);
  await host.stop();
  rmSync(folder, { recursive: true });
});

test('a host that waits for the start at the top of its module never gets there', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'shell-test-'));
  const entry = join(folder, 'waits.mjs');
  writeFileSync(entry, "import { app } from 'electron'; await app.whenReady();");
  expect(await startHost(entry, {}).ended).toBe(13);
  rmSync(folder, { recursive: true });
});
