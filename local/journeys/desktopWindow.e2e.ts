import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import type { DesktopBridge } from '../../desktop/contract/bridge.ts';
import { runApplication } from '../shell/runApplication.ts';

declare const zuvanDesktop: DesktopBridge;

type Application = Awaited<ReturnType<typeof runApplication>>;

let userData: string;
let running: Application[];

beforeEach(() => {
  userData = mkdtempSync(join(tmpdir(), 'person-'));
  running = [];
});

afterEach(async () => {
  await Promise.all(running.map(application => application.stop()));
  rmSync(userData, { recursive: true });
});

async function start(...parameters: string[]) {
  const application = await runApplication({ userData, unseen: true, parameters });
  running.push(application);
  return application;
}

const mainWindow = async ({ desktop }: Application) => (await desktop.windows())[0];

test('the window opens where it was left', async () => {
  const first = await start();
  await expect.poll(() => mainWindow(first)).toMatchObject({ visible: true, bounds: { width: 1440, height: 900 } });
  const bounds = { x: 30, y: 40, width: 1200, height: 800 };
  await first.desktop.evaluate(({ BrowserWindow }) =>
    BrowserWindow.getAllWindows()[0]?.setBounds({ x: 30, y: 40, width: 1200, height: 800 }),
  );
  const page = await first.page();
  expect(await page.evaluate(() => zuvanDesktop.windowControl('maximize'))).toMatchObject({ maximized: true });
  await first.stop();

  const again = await start();
  await expect.poll(() => mainWindow(again)).toMatchObject({ visible: true, maximized: true });
  await (await again.page()).evaluate(() => zuvanDesktop.windowControl('maximize'));
  expect(await mainWindow(again)).toMatchObject({ maximized: false, bounds });
});

test('a second start brings the one window forward', async () => {
  const first = await start();
  await expect.poll(() => mainWindow(first)).toMatchObject({ visible: true });
  await (await first.page()).evaluate(() => zuvanDesktop.windowControl('minimize'));
  expect(await mainWindow(first)).toMatchObject({ minimized: true });
  const second = await start();
  expect(await second.ended).toBe(0);
  await expect.poll(() => mainWindow(first)).toMatchObject({ minimized: false, focused: true });
});

test('a page that breaks down comes back by itself', async () => {
  const application = await start();
  const page = await application.page();
  await page.getByRole('button').first().waitFor();
  await page.evaluate(() => {
    document.title = 'Broken';
  });
  const session = await page.context().newCDPSession(page);
  session.send('Page.crash').catch(() => {});
  const readTitle = () =>
    application.desktop.evaluate(({ BrowserWindow }) =>
      BrowserWindow.getAllWindows()[0]?.webContents.executeJavaScript('document.title'),
    );
  await expect.poll(readTitle).toBe('Corvela');
});

test('closing leaves the window in the tray, until the person chooses to quit', async () => {
  const application = await start();
  const page = await application.page();
  await expect.poll(() => mainWindow(application)).toMatchObject({ visible: true });
  await page.evaluate(() => zuvanDesktop.windowControl('close'));
  await expect.poll(() => mainWindow(application)).toMatchObject({ visible: false });
  await application.desktop.clickTray();
  expect(await mainWindow(application)).toMatchObject({ visible: true });

  // The small home window stays behind, hidden, and must not keep the process alive.
  await page.evaluate(() => zuvanDesktop.companion.enterMode());
  await expect.poll(() => application.desktop.windows()).toMatchObject([{ visible: false }, { visible: true }]);
  await application.desktop.clickTrayItem('Open Corvela');
  expect(await application.desktop.windows()).toMatchObject([{ visible: true }, { visible: false }]);
  expect(await page.evaluate(() => zuvanDesktop.tray.setCloseToTray(false))).toMatchObject({ enabled: false });
  // The answer may find the page gone.
  await page.evaluate(() => zuvanDesktop.windowControl('close')).catch(() => {});
  expect(await application.ended).toBe(0);
});

/** An application whose page wants to ask before its window closes, and notes when it is to. */
async function startAsking() {
  const application = await start();
  const page = await application.page();
  await page.getByRole('button').first().waitFor();
  const asked = await page.evaluateHandle(async () => {
    const asked: string[] = [];
    zuvanDesktop.closing.onAsked(closing => {
      asked.push(closing);
      void zuvanDesktop.closing.wish('ask');
    });
    await zuvanDesktop.closing.wish('ask');
    return asked;
  });
  return { ...application, page, asked: () => asked.evaluate(all => all) };
}

test('whoever closes the window or quits, the page asks first and decides', async () => {
  const { desktop, page, asked, ended } = await startAsking();
  const close = () => desktop.evaluate(({ BrowserWindow }) => BrowserWindow.getAllWindows()[0]?.close());
  await close();
  await expect.poll(asked).toEqual(['hide']);
  await page.evaluate(() => zuvanDesktop.companion.openWindow({ type: 'chat', conversationId: 'quay' }));
  await close();
  await expect.poll(asked).toEqual(['hide', 'giveWay']);
  await desktop.clickTrayItem('Quit Corvela');
  await expect.poll(asked).toEqual(['hide', 'giveWay', 'end']);
  expect((await desktop.windows())[0]).toMatchObject({ visible: true });
  await page.evaluate(() => zuvanDesktop.closing.wish('close')).catch(() => {});
  expect(await ended).toBe(0);
});

type Asking = Awaited<ReturnType<typeof startAsking>>;

test.each<[string, (application: Asking) => unknown]>([
  ['a system that shuts down', ({ desktop }) => desktop.shutDown()],
  [
    'somebody whose page hangs',
    async ({ desktop, page }) => {
      // A page that still hears the question waits for its person.
      const hangs = page.waitForEvent('console');
      page.evaluate('console.log("for ever"); for (;;);').catch(() => {});
      await hangs;
      await desktop.clickTrayItem('Quit Corvela');
    },
  ],
])('%s doesn’t wait for the page’s question', async (_, quit) => {
  const application = await startAsking();
  await quit(application);
  expect(await application.ended).toBe(0);
});

test('whoever wants closing to quit has the application until the last small window closes', async () => {
  const application = await start();
  const page = await application.page();
  await expect.poll(() => mainWindow(application)).toMatchObject({ visible: true });
  await page.evaluate(() => zuvanDesktop.tray.setCloseToTray(false));
  await page.evaluate(() => zuvanDesktop.companion.openWindow({ type: 'chat', conversationId: 'quay' }));
  const seen = async () =>
    (await application.desktop.windows()).filter(({ visible }) => visible).map(({ title }) => title);
  const small = (type: string) => application.page(url => url.includes(`zuvanWindow=companion&type=${type}`));
  const chat = await small('chat');
  await chat.waitForLoadState();
  const closeMain = () => page.evaluate(() => zuvanDesktop.windowControl('close'));
  await closeMain();
  await expect.poll(seen).toEqual(['Corvela Companion chat']);
  // It lives on the main window's page, and leads back there.
  await chat.evaluate(() => zuvanDesktop.companion.returnToMain());
  await expect.poll(seen).toEqual(['Corvela']);
  await page.evaluate(() => zuvanDesktop.companion.enterMode());
  await expect.poll(seen).toEqual(['Corvela Companion home']);

  const home = await small('home');
  const session = await home.context().newCDPSession(home);
  session.send('Page.crash').catch(() => {});
  const isAlive = () =>
    application.desktop.evaluate(({ BrowserWindow }) =>
      BrowserWindow.getAllWindows()
        .find(window => window.isVisible())
        ?.webContents.executeJavaScript('document.readyState === "complete"'),
    );
  await expect.poll(isAlive).toBe(true);
  await application.desktop.evaluate(({ BrowserWindow }) =>
    BrowserWindow.getAllWindows()
      .find(window => window.isVisible())
      ?.close(),
  );
  expect(await application.ended).toBe(0);
});

test('small windows keep the hidden main one, which they live on, until the last of them closes', async () => {
  const application = await start();
  const page = await application.page();
  await expect.poll(() => mainWindow(application)).toMatchObject({ visible: true });
  await page.evaluate(() => zuvanDesktop.tray.setCloseToTray(false));
  await page.evaluate(() => zuvanDesktop.companion.enterMode());
  await page.evaluate(() => zuvanDesktop.companion.openWindow({ type: 'chat', conversationId: 'quay' }));
  const close = async (type: string) => {
    const window = await application.page(url => url.includes(`zuvanWindow=companion&type=${type}`));
    await window.waitForLoadState();
    await window.evaluate(() => zuvanDesktop.companion.closeCurrent()).catch(() => {});
  };
  // One more may be preparing itself behind these.
  const seen = async () => (await application.desktop.windows()).slice(0, 3).map(({ visible }) => visible);
  await expect.poll(seen).toEqual([false, true, true]);
  await close('home');
  await expect.poll(seen).toEqual([false, false, true]);
  await close('chat');
  expect(await application.ended).toBe(0);
});

test('a start at login stays in the tray if the person wants that', async () => {
  writeFileSync(join(userData, 'device-local-settings.v1.json'), '{"startupVisibility":"tray"}');
  writeFileSync(join(userData, 'window-state.json'), '{"width":1200,"height":800,"x":30,"y":40,"isMaximized":true}');
  const application = await start('--zuvan-login-startup');
  await (await application.page()).waitForLoadState();
  await expect.poll(() => application.desktop.tray()).toMatchObject({ toolTip: 'Corvela - Online' });
  expect(await mainWindow(application)).toMatchObject({ visible: false });
  await application.desktop.clickTrayItem('Open Corvela');
  expect(await mainWindow(application)).toMatchObject({ visible: true, maximized: true });
});

test('whoever starts with the small home window still sees where a link leads', async () => {
  const preferences = { startupMode: 'companion' };
  writeFileSync(join(userData, 'companion-window-state.v1.json'), JSON.stringify({ preferences }));
  const usual = await start();
  const isHome = expect.objectContaining({ title: 'Corvela Companion home', visible: true });
  await expect.poll(usual.desktop.windows).toContainEqual(isHome);
  expect(await mainWindow(usual)).toMatchObject({ visible: false });
  await usual.stop();
  const invited = await start('zuvan://invite/closed');
  await expect.poll(() => mainWindow(invited)).toMatchObject({ visible: true, focused: true });
});

test('an invite link opens once, whether the application is closed, in front or in the tray', async () => {
  const application = await start('zuvan://invite/closed');
  const page = await application.page();
  const heard = await page.evaluateHandle(() => {
    const links: string[] = [];
    zuvanDesktop.deepLinks.onOpen(link => links.push(link));
    return links;
  });
  const follow = async (link: string) => expect(await (await start(link)).ended).toBe(0);
  const links = () => heard.evaluate(all => all);
  await expect.poll(links).toEqual(['zuvan://invite/closed']);
  await follow('zuvan://invite/open');
  await page.evaluate(() => zuvanDesktop.windowControl('close'));
  await expect.poll(() => mainWindow(application)).toMatchObject({ visible: false });
  await follow('zuvan://invite/hidden');
  await expect.poll(() => mainWindow(application)).toMatchObject({ visible: true, focused: true });
  await expect.poll(links).toEqual(['closed', 'open', 'hidden'].map(name => `zuvan://invite/${name}`));
});

test('a refused verification run ends before any window', async () => {
  const refused = [{ ZUVAN_RELEASE_E2E_MODE: '1' }, { ZUVAN_OWNER_REVIEW: '1' }];
  const runs = await Promise.all(
    refused.map(environment => runApplication({ pages: 'http://127.0.0.1:1/', unseen: true, environment })),
  );
  expect(await Promise.all(runs.map(run => run.ended))).toEqual([2, 2]);
});
