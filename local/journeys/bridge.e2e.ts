import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { DesktopBridge } from '../../desktop/contract/bridge.ts';
import { runApplication } from '../shell/runApplication.ts';

declare const zuvanDesktop: DesktopBridge;

let application: Awaited<ReturnType<typeof runApplication>>;
let page: Page;

beforeAll(async () => {
  application = await runApplication({ unseen: true });
  page = await application.page();
  // Without the product's own scripts, nobody else listens to the host.
  await application.desktop.evaluate(({ session }) =>
    session.defaultSession.webRequest.onBeforeRequest({ urls: ['*://*/assets/*'] }, (_request, decide) =>
      decide({ cancel: true }),
    ),
  );
  // A page that is still arriving can't be loaded again.
  await page.waitForLoadState();
  await page.reload();
});

afterAll(() => application.stop());

/** Sends values to the page as the host does. */
const push = (channel: string, ...values: unknown[]) =>
  application.desktop.evaluate(
    ({ BrowserWindow }, channel, values) => {
      for (const value of values) BrowserWindow.getAllWindows()[0]?.webContents.send(channel, value);
    },
    channel,
    values,
  );

test('carries requests, refuses malformed ones and fails with the bare words of the host', async () => {
  const answers = await page.evaluate(async () => [
    await zuvanDesktop.windowControl('minimize'),
    await zuvanDesktop.windowControl('explode' as 'close'),
    await zuvanDesktop.isWindowMaximized(),
    await zuvanDesktop.rememberedAuth.get().catch((error: Error) => error.message),
  ]);
  expect(answers).toEqual([
    { ok: true, native: true, action: 'minimize', maximized: false },
    { ok: false, native: true, error: 'INVALID_WINDOW_ACTION' },
    false,
    expect.not.stringContaining('Error'),
  ]);
});

test('holds links until somebody listens', async () => {
  const links = Array.from({ length: 17 }, (_, index) => `zuvan://invite/code-${index}`);
  await push('deepLinkOpen', 'zuvan://unknown', ...links, links[16]);
  const heard = await page.evaluateHandle(async () => {
    // Its answer comes after the links.
    await zuvanDesktop.isWindowMaximized();
    const heard: Record<string, string[]> = { first: [], second: [] };
    const stop = zuvanDesktop.deepLinks.onOpen(link => heard.first?.push(link));
    zuvanDesktop.deepLinks.onOpen(link => heard.second?.push(link));
    return { heard, stop };
  });
  const heardNow = () => heard.evaluate(({ heard }) => heard);
  expect(await heardNow()).toEqual({ first: links.slice(1), second: [] });

  await push('deepLinkOpen', 'zuvan://friends');
  await expect.poll(heardNow).toEqual({ first: [...links.slice(1), 'zuvan://friends'], second: ['zuvan://friends'] });
  await heard.evaluate(({ stop }) => stop());
  await push('deepLinkOpen', 'zuvan://settings');
  await expect.poll(heardNow).toMatchObject({ second: ['zuvan://friends', 'zuvan://settings'] });
  expect((await heardNow()).first).toHaveLength(17);
});

test('drops malformed pushes', async () => {
  const heard = await page.evaluateHandle(() => {
    const heard: unknown[] = [];
    zuvanDesktop.tray.onAction(event => heard.push(event));
    return heard;
  });
  const event = { action: 'dnd', status: 'dnd', muted: true };
  await push('trayAction', { ...event, muted: 'yes' }, { ...event, action: 'explode' }, event);
  await expect.poll(() => heard.jsonValue()).toEqual([event]);
});

test.for([
  ['notification-toast', { desktopNotificationToast: ['act'] }],
  ['incoming-call-toast', { incomingCall: ['respond'] }],
  ['other', {}],
] as const)("in a window with the role %s, a document of the host's own gets %j", async ([role, expected]) => {
  const members = await application.desktop.evaluate(async ({ app, BrowserWindow }, role) => {
    const preload = `${app.getAppPath()}/dist/desktop/preload.cjs`;
    const additionalArguments = [`--zuvan-window-role=${role}`];
    const window = new BrowserWindow({ show: false, webPreferences: { preload, additionalArguments } });
    await window.loadURL('data:text/html,');
    const members = await window.webContents.executeJavaScript(
      'Object.entries(globalThis.zuvanDesktop ?? {}).map(([name, group]) => [name, Object.keys(group)])',
    );
    window.destroy();
    return members;
  }, role);
  expect(Object.fromEntries(members)).toEqual(expected);
});
