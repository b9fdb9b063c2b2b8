/*
 * Drives a running desktop application from outside and compares what its page is told through the
 * bridge with what the host did: files written, dialogs asked for, windows shown, addresses handed
 * to the browser. The tests share one person, one temporary folder and one page server, started
 * before the first test and cleared away after the last. They run in order, and what one leaves
 * behind, such as recorded dialogs or the changed language, is there for the next. Functions given
 * to `evaluate` run in the page or in the host process, so values from here reach them as
 * arguments.
 */
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { DesktopBridge } from '../../desktop/contract/bridge.ts';
import { openPerson, type Person } from './openPerson.ts';
import { servePlainPages } from './servePlainPages.ts';

declare const zuvanDesktop: DesktopBridge;

let folder: string;
let pages: Awaited<ReturnType<typeof servePlainPages>>;
let ada: Person;

beforeAll(async () => {
  folder = mkdtempSync(join(tmpdir(), 'services-'));
  pages = await servePlainPages();
  ada = await openPerson('ada', pages.address, join(folder, 'ada'));
});

afterAll(async () => {
  // The application keeps its data below the folder, so it is closed before the folder is removed.
  await ada.close();
  pages.stop();
  rmSync(folder, { recursive: true });
});

test('a sign-in outlives a restart, out of sight, and is refused once somebody has changed it', async () => {
  await ada.page.evaluate(() => zuvanDesktop.rememberedAuth.set('rosebud'));
  await ada.restart();
  // A rejection is turned into its message, so success and failure both come back as a string to
  // compare.
  const read = () => ada.page.evaluate(() => zuvanDesktop.rememberedAuth.get().catch((error: Error) => error.message));
  expect(await read()).toBe('rosebud');
  const place = 'secure-secrets-v1/00000000-0000-4000-8000-000000000001/zuvan.auth.session.secret';
  const file = join(folder, 'ada', place);
  const secret = readFileSync(file);
  // In latin1 each byte becomes one character, so the search works on binary content too.
  expect(secret.toString('latin1')).not.toContain('rosebud');
  // `reverse` changes the buffer in place: the file keeps its length and its bytes, in another
  // order. No restart follows, so the error expected next also requires the host to read the file
  // again.
  writeFileSync(file, secret.reverse());
  expect(await read()).toBe('SECURE_SECRET_STORE_READ_FAILED');
});

test('a text is saved where the person says', async () => {
  const filePath = join(folder, 'notes.txt');
  const save = () => ada.page.evaluate(() => zuvanDesktop.file.saveText({ content: 'Grüße' }));
  // No answer has been prepared for this first dialog. Cancelling counts as a success with nothing
  // written, not as an error.
  expect(await save()).toMatchObject({ ok: true, canceled: true });
  await ada.desktop.answerDialog('showSaveDialog', { canceled: false, filePath });
  expect(await save()).toMatchObject({ ok: true, canceled: false });
  expect(readFileSync(filePath, 'utf8')).toBe('Grüße');
  // Agreement in the dialog isn't enough: the chosen path differs from the one before only by its
  // ending `.exe`, and that makes saving fail.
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
  // The expiry is in whole seconds, rounded up: a clock at 10,500 ms gives 11 + 60 = 71.
  const session = { accessToken: 'a.b.c', userId: 'a'.repeat(36), expiresAt: Math.ceil(Date.now() / 1000) + 60 };
  await ada.page.evaluate(async session => {
    await zuvanDesktop.companion.openWindow({ type: 'home' });
    await zuvanDesktop.companion.openWindow({ type: 'settings' });
    await zuvanDesktop.companion.publishSession(session);
  }, session);
  // Looks in the host for the window whose address has the given type, and asks the bridge there.
  // A window that isn't open yet gives undefined, which differs from the null expected of the
  // settings, so a missing window can't pass for a refused one.
  const read = (type: string) =>
    ada.desktop.evaluate(
      ({ BrowserWindow }, address) =>
        BrowserWindow.getAllWindows()
          .find(({ webContents }) => webContents.getURL().includes(address))
          ?.webContents.executeJavaScript('zuvanDesktop.companion.readSession()'),
      `&type=${type}`,
    );
  const readBoth = () => Promise.all([read('home'), read('settings')]);
  await expect.poll(readBoth).toEqual([session, null]);
  await ada.page.reload();
  // There is no polling here: reloading the main page must not take the session away even for a
  // moment.
  expect(await readBoth()).toEqual([session, null]);
});

test('the language of the pages is that of the tray', async () => {
  // The last entry of the tray menu serves as the sign of its language. It is read once after the
  // change, so the tray has to follow by the time `setLocale` resolves.
  const quit = async () => (await ada.desktop.tray())?.menu.at(-1)?.label;
  expect(await quit()).toBe('Quit Corvela');
  await ada.page.evaluate(() => zuvanDesktop.settings.setLocale('de'));
  expect(await quit()).toBe('Corvela beenden');
});

test('nothing leads a page out of the application, and the browser opens what is on the web', async () => {
  const { page, desktop } = ada;
  const address = page.url();
  // One more may be preparing itself unseen.
  const countShown = async () => (await desktop.windows()).filter(({ visible }) => visible).length;
  const shown = await countShown();
  // Later, as the answer would else race the navigation.
  const go = (path: string) => page.evaluate(target => void setTimeout(() => location.assign(target)), path);
  // `void` drops the window that `open` returns, so nothing has to be sent back from the page.
  const popUp = (path: string) => page.evaluate(target => void window.open(target), path);
  await go('https://elsewhere.example/link');
  await popUp('https://elsewhere.example/pop-up');
  await popUp('file:///etc/passwd');
  await go('/?away');
  await page.evaluate(() => {
    const frame = Object.assign(document.createElement('iframe'), { src: '/frame', name: 'frame' });
    document.body.append(frame);
  });
  // This one comes last on purpose. Once it is in the list, the file address, `/?away` and the
  // frame have had their turn before it, and their absence from the list means something.
  await go('https://elsewhere.example/last');
  await expect
    .poll(() => desktop.recorded('shell.openExternal'))
    .toEqual(['link', 'pop-up', 'last'].map(path => [`https://elsewhere.example/${path}`]));
  // The first frame is the page itself. The second is the iframe, whose address stays empty
  // because `/frame` wasn't loaded.
  const [, frame] = page.frames();
  expect([page.url(), frame?.url()]).toEqual([address, '']);
  expect(await frame?.evaluate(() => 'zuvanDesktop' in globalThis)).toBe(false);
  expect(await countShown()).toBe(shown);

  // Earlier tests have left save dialogs in the record, so only those from here on are compared.
  const before = (await desktop.recorded('dialog.showSaveDialog')).length;
  await page.evaluate(() => {
    // Both downloads have the same content and type and differ in name alone. The program goes
    // first, so a lone entry for `notes.txt` shows that it was passed over.
    for (const download of ['setup.exe', 'notes.txt']) {
      const href = URL.createObjectURL(new Blob(['words'], { type: 'text/plain' }));
      Object.assign(document.createElement('a'), { href, download }).click();
    }
  });
  const proposed = async () => (await desktop.recorded('dialog.showSaveDialog')).slice(before);
  await expect.poll(proposed).toEqual([[{ defaultPath: 'notes.txt' }]]);
});

test('who pulls the plug while settings are saved loses none', async () => {
  await ada.page.evaluate(() => zuvanDesktop.settings.set({ selectedCameraId: 'front' }));
  // Makes the next write in the host stop halfway: 20 characters reach the disk, then the process
  // kills itself. The settings saved before must still be readable after that.
  await ada.desktop.evaluate(() => {
    const fs = process.getBuiltinModule('node:fs');
    // The real function is taken out before it is replaced, or the replacement would call itself.
    const { writeFileSync } = fs;
    fs.writeFileSync = (file, content) => {
      writeFileSync(file, String(content).slice(0, 20));
      process.kill(process.pid, 'SIGKILL');
    };
    // Modules that imported `writeFileSync` by name keep the old function until the exports are
    // synchronised.
    process.getBuiltinModule('node:module').syncBuiltinESMExports();
  });
  // The process dies before it can answer, so the call rejects. The restart then brings a new
  // process with the real function.
  await expect(ada.page.evaluate(() => zuvanDesktop.settings.set({ selectedCameraId: 'back' }))).rejects.toThrow();
  await ada.restart();
  const kept = await ada.page.evaluate(() => zuvanDesktop.settings.get());
  expect(kept).toMatchObject({ settings: { selectedCameraId: 'front' } });
});
