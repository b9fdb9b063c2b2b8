import { once } from 'node:events';
import { readFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { DesktopBridge } from '../../desktop/contract/bridge.ts';
import type { IncomingCallToastPayload } from '../../desktop/contract/exchanges/callExchanges.ts';
import type { DesktopToastPayload } from '../../desktop/contract/exchanges/notificationExchanges.ts';
import { runApplication } from '../shell/runApplication.ts';

declare const zuvanDesktop: DesktopBridge;

let pages: string;
let application: Awaited<ReturnType<typeof runApplication>>;
let page: Page;

/** An empty page, as the product's own would decide itself what to show. Its pictures come when they are let go. */
const pictures = { held: false };
const server = createServer((request, response) => {
  if (!request.url?.endsWith('.png')) response.writeHead(200, { 'content-type': 'text/html' }).end();
  else if (!pictures.held)
    response.writeHead(200, { 'content-type': 'image/png' }).end(readFileSync('assets/brand/app-icon.png'));
});

const mainPage = () => application.page(url => url === pages);
const card = (title: string) => application.page(url => url.includes(encodeURIComponent(`<title>${title}<`)));
const window = async (title: string) => (await application.desktop.windows()).find(each => each.title === title);

/** What people do on the cards, as the page hears it. */
const listen = (page: Page) =>
  page.evaluateHandle(() => {
    const heard: unknown[] = [];
    zuvanDesktop.incomingCall.onAction(action => heard.push(action));
    zuvanDesktop.desktopNotificationToast.onAction(action => heard.push(action));
    return heard;
  });

beforeAll(async () => {
  await once(server.listen(0, '127.0.0.1'), 'listening');
  pages = `http://127.0.0.1:${(server.address() as AddressInfo).port}/`;
  application = await runApplication({ pages, unseen: true });
  page = await mainPage();
});

afterAll(async () => {
  await application.stop();
  server.closeAllConnections();
  server.close();
});

const call = (inviteId: string): IncomingCallToastPayload => ({
  inviteId,
  callId: 'call',
  conversationId: 'conversation',
  callerId: 'ben',
  callerDisplayName: 'Ben <i>Okafor</i>',
  callerAvatarUrl: `${pages}${inviteId}.png`,
  callType: 'video',
  startedAt: '2026-01-01T12:00:00Z',
});

const ring = (inviteId: string) => page.evaluate(call => zuvanDesktop.incomingCall.show(call), call(inviteId));

test('a call rings over other programs and is answered in the application', async () => {
  const heard = await listen(page);
  await page.evaluate(() => zuvanDesktop.windowControl('minimize'));
  expect(await ring('first')).toMatchObject({ ok: true });
  expect(await ring('second')).toMatchObject({ ok: true });
  expect(await window('Incoming call')).toMatchObject({ visible: true, focused: false, alwaysOnTop: 'screen-saver' });
  const dialog = (await card('Incoming call')).getByRole('dialog', { name: 'Video call · Ben <i>Okafor</i>' });
  const width = () => dialog.locator('img').evaluate(image => (image as HTMLImageElement).naturalWidth);
  expect(await width()).toBe(256);
  await dialog.getByRole('button', { name: 'Accept call' }).click();
  await expect.poll(() => heard.jsonValue()).toEqual([{ action: 'accept', inviteId: 'second' }]);
  expect(await application.desktop.windows()).toMatchObject([{ title: 'Corvela', minimized: false, focused: true }]);
});

test('a call that has ended while its picture was loading never shows up', async () => {
  pictures.held = true;
  const late = ring('late');
  await page.evaluate(() => zuvanDesktop.incomingCall.dismiss());
  expect(await late).toMatchObject({ ok: false, error: 'INCOMING_CALL_SUPERSEDED' });
  expect(await window('Incoming call')).toBeUndefined();
  pictures.held = false;
});

const notice = (number: number, title: string): DesktopToastPayload => ({
  notificationId: `0000000${number}-0000-4000-8000-000000000000`,
  type: 'friend-request',
  accent: 'teal',
  title,
  body: 'A\nbody',
  closeLabel: 'Dismiss',
  soundEnabled: true,
  primaryAction: { label: 'Accept', action: 'accept' },
});

const show = (...notices: DesktopToastPayload[]) =>
  page.evaluate(notices => Promise.all(notices.map(each => zuvanDesktop.desktopNotificationToast.show(each))), notices);

test('cards come three at a time, stay while somebody reads them and act in the application', async () => {
  const heard = await listen(page);
  await show(notice(1, '<img src="x"> & "Co"'));
  const cards = await card('Corvela notifications');
  const titles = () => cards.getByRole('heading').allTextContents();
  await expect.poll(titles).toEqual(['<img src="x"> & "Co"']);
  // Holds the time of each document from the next one on.
  await cards.clock.install();
  await show(notice(2, 'two'), notice(3, 'three'), notice(4, 'four'), notice(5, 'five'));
  await expect.poll(titles).toEqual(['<img src="x"> & "Co"', 'two', 'three']);
  expect(await window('Corvela notifications')).toMatchObject({ visible: true, bounds: { width: 404, height: 402 } });
  expect(await window('Corvela')).toMatchObject({ focused: true });

  await cards.getByRole('heading').first().hover();
  await cards.clock.fastForward(7000);
  await expect.poll(titles).toEqual(['<img src="x"> & "Co"', 'four', 'five']);
  const accept = cards.getByRole('button', { name: 'Accept' }).nth(1);
  const holdBack = (time: string) =>
    accept.evaluate((button, time) => button.style.setProperty('animation-duration', time), time);
  // What is pressed before anybody can have seen it does nothing.
  await holdBack('1000s');
  await accept.click({ force: true });
  await holdBack('');
  await accept.click();
  await expect.poll(titles).toEqual(['<img src="x"> & "Co"', 'five']);
  const id = (number: number) => notice(number, '').notificationId;
  expect(await heard.jsonValue()).toEqual([
    { action: 'dismiss', notificationId: id(2) },
    { action: 'dismiss', notificationId: id(3) },
    { action: 'accept', notificationId: id(4) },
  ]);

  await cards.mouse.move(0, 0);
  await cards.clock.fastForward(7000);
  await expect.poll(() => window('Corvela notifications')).toMatchObject({ visible: false });
  await application.desktop.addDisplay({ left: 1920, top: 0, width: 1280, height: 800 });
  await application.desktop.evaluate(({ BrowserWindow }) => BrowserWindow.getFocusedWindow()?.setPosition(1920, 0));
  await show(notice(6, 'six'));
  await expect
    .poll(() => window('Corvela notifications'))
    .toMatchObject({ visible: true, focused: false, bounds: { x: 2776, y: 650, width: 404, height: 130 } });
});

test('cards that come one after the other sound once', async () => {
  const cards = await card('Corvela notifications');
  const tones: string[] = [];
  await cards.exposeFunction('hear', () => tones.push('tone'));
  await cards.addInitScript(`AudioContext = class extends AudioContext { constructor() { super(); hear(); } }`);
  await application.desktop.evaluate(() => {
    const { now } = Date;
    Date.now = () => now() + 2500;
  });
  await show(notice(7, 'seven'));
  await expect.poll(() => tones).toEqual(['tone']);
  await show(notice(8, 'eight'));
  await cards.getByRole('heading', { name: 'eight' }).waitFor();
  await cards.waitForLoadState();
  await window('Corvela notifications');
  expect(tones).toEqual(['tone']);
});

test('a call card goes with the page that would take it away', async () => {
  await ring('third');
  expect(await window('Incoming call')).toMatchObject({ visible: true });
  await page.reload();
  await expect.poll(() => window('Incoming call')).toBeUndefined();
});

test('an answer brings back the window that was closed while a small one stays', async () => {
  const heard = await listen(page);
  await page.evaluate(() => zuvanDesktop.tray.setCloseToTray(false));
  await page.evaluate(() => zuvanDesktop.companion.openWindow({ type: 'home' }));
  await page.evaluate(() => zuvanDesktop.windowControl('close'));
  await expect.poll(() => window('Corvela')).toMatchObject({ visible: false });
  const cards = await card('Corvela notifications');
  await cards.getByRole('button', { name: 'Accept' }).first().click();
  await expect
    .poll(() => heard.jsonValue())
    .toEqual([{ action: 'accept', notificationId: notice(6, '').notificationId }]);
  expect(await window('Corvela')).toMatchObject({ visible: true });
});

test('a notification of the system opens what it is about', async () => {
  const links = await page.evaluateHandle(() => {
    const links: string[] = [];
    zuvanDesktop.deepLinks.onOpen(link => links.push(link));
    return links;
  });
  await page.evaluate(() => zuvanDesktop.showNotification({ title: 'Ben', deepLink: 'zuvan://dm/ben' }));
  await application.desktop.clickNotification('Ben');
  await expect.poll(() => links.jsonValue()).toEqual(['zuvan://dm/ben']);
  const test = () => page.evaluate(() => zuvanDesktop.notifications.sendTest());
  expect([await test(), await test()]).toMatchObject([{ ok: true }, { error: 'TEST_NOTIFICATION_THROTTLED' }]);
});

test('cards keep no application alive that has lost its last window', async () => {
  await page.evaluate(() => zuvanDesktop.companion.returnToMain());
  await ring('fourth');
  await show(notice(9, 'nine'));
  await (await card('Corvela notifications')).getByRole('heading', { name: 'nine' }).waitFor();
  expect(await application.desktop.windows()).toHaveLength(4);
  await page.evaluate(() => zuvanDesktop.windowControl('close')).catch(() => {});
  expect(await application.ended).toBe(0);
});
