import { mkdtempSync, rmSync } from 'node:fs';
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
