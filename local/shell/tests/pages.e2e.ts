import { readFile } from 'node:fs/promises';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { HostGlobals } from './host.ts';
import { startTestHost } from './startTestHost.ts';

interface Bridge {
  path: string;
  call(channel: string, ...values: unknown[]): Promise<unknown>;
  onPush(listener: (value: unknown) => void): () => void;
  isSame(one: unknown, other: unknown): boolean;
  add(one: number, other: number): number;
  fail(): void;
}

declare const bridge: Bridge;
declare const open: HostGlobals['open'];

let host: Awaited<ReturnType<typeof startTestHost>>;
let page: Page;

beforeAll(async () => {
  host = await startTestHost();
  page = await host.page();
});

afterAll(() => host.stop());

test('the preload script lives apart and hands over copies', async () => {
  const seen = await page.evaluate(() => {
    const list = () => 0;
    let message = '';
    try {
      bridge.fail();
    } catch (error) {
      message = String(error);
    }
    const hidden = 'secret' in globalThis || 'toHost' in globalThis || 'require' in globalThis;
    return [bridge.path, bridge.add(2, 3), message, bridge.isSame(list, list), hidden, Object.isFrozen(bridge)];
  });
  expect(seen).toEqual(['first', 5, 'Error: too far', false, false, true]);
});

test('page and host exchange structured values, pushes and errors', async () => {
  const returned = await page.evaluate(async () => {
    const sent = [
      new Date(5),
      new Map([[1, { a: undefined }]]),
      new Uint8Array([1, 2]),
      new Set([10n]),
      Number.NaN,
      ['array'],
    ];
    const received = await bridge.call('echo', ...sent);
    const text = (values: unknown) =>
      JSON.stringify(values, (_key, value) => {
        if (value instanceof Map || value instanceof Set) return [...value];
        return typeof value === 'object' || typeof value === 'string' ? value : String(value);
      });
    return [text(received), text(sent)];
  });
  expect(returned[0]).toBe(returned[1]);

  const failure = (channel: string) => page.evaluate(name => bridge.call(name).catch(String), channel);
  expect(await failure('fail')).toBe("Error: Error invoking remote method 'fail': Error: SOME_CODE");
  expect(await failure('nobody')).toContain("No handler registered for 'nobody'");

  const heard = await page.evaluateHandle(() => ({
    pushed: new Promise(resolve => {
      const stop = bridge.onPush(value => {
        stop();
        resolve(value);
      });
    }),
  }));
  await host.desktop.evaluate(({ BrowserWindow }) =>
    BrowserWindow.getAllWindows()[0]?.webContents.send('push', { at: 7 }),
  );
  expect(await heard.evaluate(({ pushed }) => pushed)).toEqual({ at: 7 });

  await page.evaluate(() => void bridge.call('leave'));
  await expect.poll(() => host.noted('sender')).toEqual([['first', true, null]]);
});

test('the host hears nothing more from a page that it has destroyed', async () => {
  await host.desktop.evaluate(() => void open('doomed'));
  const doomed = await host.page(url => url.endsWith('doomed'));
  await doomed.evaluate(() => void [bridge.call('destroy'), bridge.call('destroy')]);
  await expect.poll(() => host.desktop.windows()).toHaveLength(1);
  expect(await host.noted('destroy')).toEqual([[false]]);
});

test('the host decides where pages go and what they open', async () => {
  // Later, as the answer would else race the navigation.
  const go = (path: string) => page.evaluate(target => void setTimeout(() => location.assign(target)), path);
  await go('/forbidden');
  await expect.poll(() => host.noted('navigate')).toEqual([['forbidden', true]]);
  await go('/away');
  await expect.poll(() => host.noted('redirect')).toEqual([['forbidden', true]]);
  await page.evaluate(() => {
    for (const site of [location.origin, location.origin.replace('127.0.0.1', 'localhost')]) {
      const frame = document.createElement('iframe');
      frame.src = `${site}/forbidden-frame`;
      document.body.append(frame);
    }
  });
  await expect.poll(() => host.noted('navigate')).toHaveLength(4);
  expect(page.url()).toMatch(/elsewhere$/);

  await page.evaluate(() => {
    window.open('/popup', 'name', 'width=300');
    const form = Object.assign(document.createElement('form'), { method: 'post', target: '_blank', action: '/posted' });
    form.append(Object.assign(document.createElement('input'), { name: 'field', value: 'content' }));
    document.body.append(form);
    form.submit();
  });
  await expect
    .poll(() => host.noted('popup'))
    .toEqual([
      ['popup', false],
      ['posted', true],
    ]);
  expect(await host.desktop.windows()).toHaveLength(1);
  expect(host.requested.filter(path => /away|forbidden|popup|posted/.test(path))).toEqual(['/away']);
});

test('the host changes and cancels requests', async () => {
  const fetched = (path: string) =>
    page.evaluate(target => fetch(target).then(reply => reply.headers.get('x-added'), String), path);
  expect([await fetched('/cancelled'), await fetched('/data')]).toEqual(['TypeError: Failed to fetch', 'by the host']);
  await host.desktop.evaluate(() => void open('scriptless', { width: 300, height: 200 }));
  const scriptless = await host.page(url => url.endsWith('scriptless'));
  expect(await scriptless.title()).toBe('still');
  expect(await page.title()).toBe('scripted');
});

test('permissions and downloads need the host', async () => {
  const answers = await page.evaluate(async () => [
    await navigator.mediaDevices.getUserMedia({ audio: true, video: true }).then(stream => stream.getTracks().length),
    await document.body.requestFullscreen().catch(error => error.name),
    await Notification.requestPermission(),
    (await navigator.permissions.query({ name: 'notifications' })).state,
  ]);
  expect(answers).toEqual([2, 'NotAllowedError', 'denied', 'denied']);

  const file = `${await host.desktop.evaluate(({ app }) => app.getPath('userData'))}/saved`;
  await host.desktop.answerDialog('showSaveDialog', { canceled: false, filePath: file });
  await page.evaluate(() => {
    const url = URL.createObjectURL(new Blob(['own words'], { type: 'text/plain' }));
    Object.assign(document.createElement('a'), { href: url, download: 'own.txt' }).click();
    URL.revokeObjectURL(url);
  });
  await expect.poll(() => readFile(file, 'utf8').catch(() => '')).toBe('own words');
  await page.evaluate(() => location.assign('/away.exe'));
  await expect
    .poll(() => host.noted('download'))
    .toEqual([
      ['own.txt', 'text/plain', 1, true],
      ['setup.exe', 'text/csv', 2, true],
    ]);
  expect(await host.desktop.recorded('dialog.showSaveDialog')).toHaveLength(1);
});

test('a crashed page heals when it is loaded again', async () => {
  await page.goto('chrome://crash').catch(() => {});
  await expect.poll(() => host.noted('gone')).toEqual([['crashed']]);
  const path = await host.desktop.evaluate(({ BrowserWindow }) => {
    const [window] = BrowserWindow.getAllWindows();
    window?.webContents.reload();
    return window?.webContents.executeJavaScript('bridge.path');
  });
  expect(path).toBe('first');
});
