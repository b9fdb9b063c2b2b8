import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { DesktopBridge } from '../../desktop/contract/bridge.ts';
import { runApplication } from '../shell/runApplication.ts';
import { servePlainPages } from './servePlainPages.ts';

declare const zuvanDesktop: DesktopBridge;

let pages: Awaited<ReturnType<typeof servePlainPages>>;
let application: Awaited<ReturnType<typeof runApplication>>;
let main: Page;

beforeAll(async () => {
  pages = await servePlainPages();
  application = await runApplication({ pages: pages.address, unseen: true });
  main = await application.page();
});

afterAll(async () => {
  await application.stop();
  pages.stop();
});

/** The main window first, then the others as they were opened. */
const windows = async () => (await application.desktop.windows()).map(({ title, visible }) => [title, visible]);

test('a conversation in a window of its own, and the way back', async () => {
  const openChat = () =>
    main.evaluate(() => zuvanDesktop.companion.openWindow({ type: 'chat', conversationId: 'quay' }));
  const key = 'companion:chat:quay';
  expect([await openChat(), await openChat()]).toEqual([
    { key, created: true },
    { key, created: false },
  ]);
  const chat = await application.page(url => url.includes('zuvanWindow=companion&type=chat'));
  expect(await chat.evaluate(() => zuvanDesktop.companion.getContext())).toMatchObject({ key, conversationId: 'quay' });
  expect(await main.evaluate(() => zuvanDesktop.companion.getContext())).toBeNull();
  await expect(main.evaluate(() => zuvanDesktop.companion.setAlwaysOnTop(true))).rejects.toThrow(
    'Companion context required.',
  );

  const heard = main.evaluate(() => new Promise(hear => zuvanDesktop.deepLinks.onOpen(hear)));
  expect(await chat.evaluate(() => zuvanDesktop.companion.openProfile({ username: 'Ada' }))).toBe(true);
  expect(await heard).toBe('zuvan://profile/ada');
  expect(await windows()).toEqual([
    ['Corvela', true],
    ['Corvela Companion chat', false],
  ]);

  await main.evaluate(() => zuvanDesktop.companion.enterMode());
  await expect.poll(windows).toEqual([
    ['Corvela', false],
    ['Corvela Companion home', true],
  ]);
});

test('one more window stands ready for the next conversation, for as long as people use small ones', async () => {
  const home = await application.page(url => url.includes('zuvanWindow=companion&type=home'));
  const ready = await application.page(url => url.includes('spare=true'));
  expect(await ready.evaluate(() => zuvanDesktop.companion.getContext())).toMatchObject({ key: '' });
  await home.evaluate(() => zuvanDesktop.companion.openWindow({ type: 'chat', conversationId: 'lake' }));
  expect(await ready.evaluate(() => zuvanDesktop.companion.getContext())).toMatchObject({ conversationId: 'lake' });
  await expect.poll(async () => (await windows()).length).toBe(4);
  await main.evaluate(() => zuvanDesktop.companion.returnToMain());
  await expect.poll(windows).toEqual([
    ['Corvela', true],
    ['Corvela Companion home', false],
    ['Corvela Companion chat', false],
  ]);
});

test('a window prepares itself while somebody reads the menu that leads to it', async () => {
  const before = await windows();
  await main.evaluate(() => zuvanDesktop.companion.expectWindow());
  await expect.poll(windows).toEqual([...before, ['Corvela Companion chat', false]]);
  await main.evaluate(() => zuvanDesktop.companion.openWindow({ type: 'chat', conversationId: 'pier' }));
  expect(await windows()).toEqual([...before, ['Corvela Companion chat', true]]);
});

test('a dock that was hidden on a display that is gone comes up on the one that is left', async () => {
  const openDock = () => main.evaluate(() => zuvanDesktop.companion.openWindow({ type: 'dock' }));
  const dock = async () =>
    (await application.desktop.windows()).find(({ title }) => title === 'Corvela Companion dock');
  await application.desktop.addDisplay({ left: 1920, top: 0, width: 1920, height: 1080 });
  await openDock();
  await expect.poll(dock).toMatchObject({ visible: true });
  await application.desktop.evaluate(({ BrowserWindow }) =>
    BrowserWindow.getAllWindows()
      .find(window => window.getTitle() === 'Corvela Companion dock')
      ?.setPosition(3700, 260),
  );
  await main.evaluate(() => zuvanDesktop.companion.returnToMain());
  await application.desktop.unplugDisplay();
  await openDock();
  expect(await dock()).toMatchObject({ visible: true, bounds: { x: 1864, y: 260 } });
});

test('while a person shares a screen, the machine stays awake and the picture leaves out the application', async () => {
  await main.evaluate(() => zuvanDesktop.companion.returnToMain());
  await application.desktop.addDisplay({ left: 1920, top: 0, width: 1920, height: 1080 });
  const look = () =>
    main.evaluate(async () => {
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
    main.evaluate(selection => zuvanDesktop.screenCapture.selectSource(selection), selection);
  const selection = { requestId, sourceId: sources[1]?.id ?? '' };
  expect(await choose(selection)).toMatchObject({ ok: true, source: { sourceDimensions: { width: 1920 } } });
  expect(await choose(selection)).toMatchObject({ ok: false, error: 'SCREEN_CAPTURE_SELECTION_EXPIRED' });

  const share = () => main.evaluate(() => zuvanDesktop.screenCapture.setContentProtection(true));
  const effects = async () => ({
    hidden: new Set((await application.desktop.windows()).map(({ contentProtection }) => contentProtection)),
    ...(await application.desktop.evaluate(({ BrowserWindow, powerSaveBlocker }) => ({
      awake: Array.from({ length: 9 }, (_, id) => id).some(id => powerSaveBlocker.isStarted(id)),
      throttled: BrowserWindow.getAllWindows()[0]?.webContents.getBackgroundThrottling(),
    }))),
  });
  const sharing = { hidden: new Set([true]), awake: true, throttled: false };
  const idle = { hidden: new Set([false]), awake: false, throttled: true };
  expect(await effects()).toEqual(idle);
  await share();
  await main.evaluate(() => zuvanDesktop.companion.openWindow({ type: 'chat', conversationId: 'quay' }));
  expect(await effects()).toEqual(sharing);
  const [shown, empty] = (await look()).sources.map(({ thumbnailDataUrl }) => thumbnailDataUrl);
  expect(shown).toBe(empty);

  await application.desktop.suspend();
  expect(await effects()).toEqual({ ...idle, hidden: sharing.hidden });
  await application.desktop.resume();
  expect(await effects()).toEqual(sharing);
  await main.reload();
  await expect.poll(effects).toEqual(idle);
  await share();
  const session = await main.context().newCDPSession(main);
  session.send('Page.crash').catch(() => {});
  await expect.poll(effects).toEqual(idle);
});
