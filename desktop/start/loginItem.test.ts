import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { app } from 'electron';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { readDeviceLocalSettings, resetDeviceLocalSettings } from '../settings/deviceLocalSettingsStore.ts';
import {
  applyLaunchAtStartupDefault,
  isLoginStartupLaunch,
  opensAtLogin,
  setOpenAtLogin,
  syncLoginItemArgumentsForVisibility,
} from './loginItem.ts';

const { platform, execPath } = process;
let folder: string;

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'login-'));
  app.setPath('userData', folder);
  Object.defineProperty(process, 'platform', { value: 'win32' });
  process.execPath = 'C:\\Users\\Ada Lovelace\\Corvela.exe';
  Object.defineProperty(app, 'isPackaged', { value: true, configurable: true });
  setOpenAtLogin(false, 'normal');
});

afterEach(() => {
  Object.defineProperty(process, 'platform', { value: platform });
  process.execPath = execPath;
  Object.defineProperty(app, 'isPackaged', { value: false, configurable: true });
  rmSync(folder, { recursive: true });
});

test('a new application starts at login until the person decides otherwise', () => {
  applyLaunchAtStartupDefault();
  expect(opensAtLogin()).toBe(true);
  expect(readDeviceLocalSettings().launchAtStartupDefaultApplied).toBe(true);
  setOpenAtLogin(false, 'normal');
  applyLaunchAtStartupDefault();
  expect(opensAtLogin()).toBe(false);
  resetDeviceLocalSettings();
  applyLaunchAtStartupDefault();
  expect(opensAtLogin()).toBe(true);
});

test('the system finds the program also in a folder whose name has spaces', () => {
  setOpenAtLogin(true, 'normal');
  const { launchItems } = app.getLoginItemSettings({ path: `"${process.execPath}"` });
  expect(launchItems.map(({ path }) => path)).toEqual([process.execPath]);
});

test('the start stays hidden only as long as the settings say so, and an item that is off stays off', () => {
  const path = `"${process.execPath}"`;
  const startsHidden = () => app.getLoginItemSettings({ path, args: ['--zuvan-login-startup'] }).openAtLogin;
  syncLoginItemArgumentsForVisibility('tray');
  expect(opensAtLogin()).toBe(false);
  setOpenAtLogin(true, 'normal');
  syncLoginItemArgumentsForVisibility('tray');
  expect([opensAtLogin(), startsHidden()]).toEqual([true, true]);
  syncLoginItemArgumentsForVisibility('normal');
  expect([opensAtLogin(), startsHidden()]).toEqual([true, false]);
});

test('a system that refuses to tell or to change the item keeps nobody from starting or from their settings', () => {
  setOpenAtLogin(true, 'normal');
  const refuse = () => {
    throw new Error('refused');
  };
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const change = vi.spyOn(app, 'setLoginItemSettings').mockImplementation(refuse);
  syncLoginItemArgumentsForVisibility('tray');
  change.mockRestore();
  const read = vi.spyOn(app, 'getLoginItemSettings').mockImplementation(refuse);
  expect(isLoginStartupLaunch()).toBe(false);
  read.mockRestore();
  expect(warn).toHaveBeenCalledTimes(2);
  warn.mockRestore();
});
