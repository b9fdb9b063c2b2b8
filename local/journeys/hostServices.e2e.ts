import { once } from 'node:events';
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { DesktopBridge } from '../../desktop/contract/bridge.ts';
import { openPerson, type Person } from './openPerson.ts';

declare const zuvanDesktop: DesktopBridge;

let folder: string;
let ada: Person;

/** An empty page, as the product's own would use the sign-in that is tested here. */
const pages = createServer((_request, response) => response.writeHead(200, { 'content-type': 'text/html' }).end());

beforeAll(async () => {
  folder = mkdtempSync(join(tmpdir(), 'services-'));
  await once(pages.listen(0, '127.0.0.1'), 'listening');
  const { port } = pages.address() as AddressInfo;
  ada = await openPerson('ada', `http://127.0.0.1:${port}/`, join(folder, 'ada'));
}, 30_000);

afterAll(async () => {
  await ada.close();
  pages.close();
  rmSync(folder, { recursive: true });
});

test('a sign-in outlives a restart, out of sight, and is refused once somebody has changed it', async () => {
  await ada.page.evaluate(() => zuvanDesktop.rememberedAuth.set('rosebud'));
  await ada.restart();
  const read = () => ada.page.evaluate(() => zuvanDesktop.rememberedAuth.get().catch((error: Error) => error.message));
  expect(await read()).toBe('rosebud');
  const place = 'secure-secrets-v1/00000000-0000-4000-8000-000000000001/zuvan.auth.session.secret';
  const file = join(folder, 'ada', place);
  const secret = readFileSync(file);
  expect(secret.toString('latin1')).not.toContain('rosebud');
  writeFileSync(file, secret.reverse());
  expect(await read()).toBe('SECURE_SECRET_STORE_READ_FAILED');
});

test('a text is saved where the person says', async () => {
  const filePath = join(folder, 'notes.txt');
  const save = () => ada.page.evaluate(() => zuvanDesktop.file.saveText({ content: 'Grüße' }));
  expect(await save()).toMatchObject({ ok: true, canceled: true });
  await ada.desktop.answerDialog('showSaveDialog', { canceled: false, filePath });
  expect(await save()).toMatchObject({ ok: true, canceled: false });
  expect(readFileSync(filePath, 'utf8')).toBe('Grüße');
  await ada.desktop.answerDialog('showSaveDialog', { canceled: false, filePath: join(folder, 'notes.exe') });
  expect(await save()).toMatchObject({ ok: false, error: 'SAVE_TEXT_FAILED' });
});

test('only an installed application reaches serverless functions through the host', async () => {
  const request = { path: '/functions/v1/health', method: 'GET', headers: {} } as const;
  expect(await ada.page.evaluate(request => zuvanDesktop.edgeApi.request(request), request)).toEqual({
    ok: false,
    code: 'UNTRUSTED_IPC_SENDER',
  });
});

test('companion windows borrow the session of the main window, except for their settings', async () => {
  const session = { accessToken: 'a.b.c', userId: 'a'.repeat(36), expiresAt: Math.ceil(Date.now() / 1000) + 60 };
  await ada.page.evaluate(async session => {
    await zuvanDesktop.companion.openWindow({ type: 'home' });
    await zuvanDesktop.companion.openWindow({ type: 'settings' });
    await zuvanDesktop.companion.publishSession(session);
  }, session);
  const read = () =>
    ada.desktop.evaluate(({ BrowserWindow }) =>
      Promise.all(
        BrowserWindow.getAllWindows().map(({ webContents }) =>
          webContents.executeJavaScript('zuvanDesktop.companion.readSession()'),
        ),
      ),
    );
  expect((await read()).filter(Boolean)).toEqual([session]);
  await ada.page.reload();
  expect((await read()).filter(Boolean)).toEqual([session]);
});

test('the language of the pages is that of the tray', async () => {
  const quit = async () => (await ada.desktop.tray())?.menu.at(-1)?.label;
  expect(await quit()).toBe('Quit Corvela');
  await ada.page.evaluate(() => zuvanDesktop.settings.setLocale('de'));
  expect(await quit()).toBe('Corvela beenden');
});

test('while a person shares a screen, the machine stays awake and the picture leaves out the application', async () => {
  await ada.desktop.addDisplay({ left: 1920, top: 0, width: 1920, height: 1080 });
  const look = () =>
    ada.page.evaluate(async () => {
      const found = await zuvanDesktop.screenCapture.getSources({
        requestId: crypto.randomUUID(),
        userInitiated: true,
      });
      if (!found.ok) throw new Error(found.error);
      return found;
    });
  const { requestId, sources } = await look();
  expect(sources.slice(0, 3).map(({ name }) => name)).toEqual([
    'Display 1 (1920×1080) · Primary',
    'Display 2 (1920×1080)',
    'Corvela',
  ]);
  const choose = (selection: { requestId: string; sourceId: string }) =>
    ada.page.evaluate(selection => zuvanDesktop.screenCapture.selectSource(selection), selection);
  const selection = { requestId, sourceId: sources[1]?.id ?? '' };
  expect(await choose(selection)).toMatchObject({ ok: true, source: { sourceDimensions: { width: 1920 } } });
  expect(await choose(selection)).toMatchObject({ ok: false, error: 'SCREEN_CAPTURE_SELECTION_EXPIRED' });

  const share = () => ada.page.evaluate(() => zuvanDesktop.screenCapture.setContentProtection(true));
  const effects = async () => ({
    hidden: new Set((await ada.desktop.windows()).map(({ contentProtection }) => contentProtection)),
    ...(await ada.desktop.evaluate(({ BrowserWindow, powerSaveBlocker }) => ({
      awake: Array.from({ length: 9 }, (_, id) => id).some(id => powerSaveBlocker.isStarted(id)),
      throttled: BrowserWindow.getAllWindows()[0]?.webContents.getBackgroundThrottling(),
    }))),
  });
  const sharing = { hidden: new Set([true]), awake: true, throttled: false };
  const idle = { hidden: new Set([false]), awake: false, throttled: true };
  expect(await effects()).toEqual(idle);
  await share();
  await ada.page.evaluate(() => zuvanDesktop.companion.openWindow({ type: 'chat', conversationId: 'quay' }));
  expect(await effects()).toEqual(sharing);
  const [shown, empty] = (await look()).sources.map(({ thumbnailDataUrl }) => thumbnailDataUrl);
  expect(shown).toBe(empty);

  await ada.desktop.suspend();
  expect(await effects()).toEqual({ ...idle, hidden: sharing.hidden });
  await ada.desktop.resume();
  expect(await effects()).toEqual(sharing);
  await ada.page.reload();
  await expect.poll(effects).toEqual(idle);
  await share();
  const session = await ada.page.context().newCDPSession(ada.page);
  session.send('Page.crash').catch(() => {});
  await expect.poll(effects).toEqual(idle);
});
