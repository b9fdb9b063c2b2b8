/*
 * Checks the settings store against a real file in a new temporary folder, which becomes the user
 * data folder before each test. A table stores raw text and expects complete settings that differ
 * from the defaults only where it says so. The other tests follow changes through writing, reading
 * and resetting, and try a path that exists but can't be read.
 */
import { mkdtempSync, readdirSync, readFileSync, readlinkSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { app } from 'electron';
import { afterEach, beforeEach, expect, test } from 'vitest';
import type { DeviceLocalSettings } from '../contract/exchanges/settingsExchanges.ts';
import {
  readDeviceLocalSettings,
  resetDeviceLocalSettings,
  writeDeviceLocalSettings,
} from './deviceLocalSettingsStore.ts';

/**
 * Spelled out by hand, so whoever changes a default in the normalizing code has to change it here
 * too.
 */
const defaults: DeviceLocalSettings = {
  schemaVersion: 2,
  selectedMicrophoneId: null,
  selectedSpeakerId: null,
  selectedCameraId: null,
  inputVolume: 1,
  outputVolume: 1,
  closeToTray: true,
  startupVisibility: 'normal',
  closeBehavior: 'tray',
  startupDestination: 'last',
  lastSafeLocation: null,
  rememberWindowBounds: true,
  launchMinimized: false,
  nativeDesktopEnabled: true,
  soundEnabled: true,
  notifyWhileFocused: true,
  taskbarFlash: true,
  trayBadge: true,
  titlebarBadge: true,
  quietHours: {
    enabled: false,
    startTime: '22:00',
    endTime: '07:00',
    applyTo: 'normal_messages_only',
    allowMentions: true,
  },
  launchAtStartupDefaultApplied: false,
};

let folder: string;
let file: string;

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'settings-'));
  // Has to be the name that the store uses, or the cases would write a file that nobody reads.
  file = join(folder, 'device-local-settings.v1.json');
  app.setPath('userData', folder);
});
afterEach(() => rmSync(folder, { recursive: true }));

test.each<[string, string, Partial<DeviceLocalSettings>]>([
  ['nothing', '', {}],
  ['a broken file', '{"closeBehavior":"qu', {}],
  ['a list', '["quit"]', {}],
  [
    'the older switches',
    '{"closeToTray":false,"launchMinimized":true}',
    { closeToTray: false, closeBehavior: 'quit', launchMinimized: true, startupVisibility: 'tray' },
  ],
  ['an older switch that disagrees', '{"closeBehavior":"tray","closeToTray":false}', {}],
  [
    'values out of range',
    '{"inputVolume":1.7,"outputVolume":-0.2,"startupDestination":"moon","lastSafeLocation":"last","selectedCameraId":7}',
    { outputVolume: 0 },
  ],
  [
    'quiet hours in part',
    '{"quietHours":{"startTime":"late"}}',
    { quietHours: { ...defaults.quietHours, startTime: 'late' } },
  ],
])('reads %s as whole settings', (_, stored, differences) => {
  // The case without text leaves no file at all.
  if (stored) writeFileSync(file, stored);
  expect(readDeviceLocalSettings()).toEqual({ ...defaults, ...differences });
});

test('keeps what a change does not name, until it is reset', () => {
  writeDeviceLocalSettings({ closeBehavior: 'quit', launchAtStartupDefaultApplied: true });
  // Starts from what the first write left on the disk. `closeToTray` turns false though no change
  // names it, because it follows `closeBehavior`.
  const saved = writeDeviceLocalSettings({ inputVolume: 0.5 });
  expect(saved).toEqual({
    ...defaults,
    closeBehavior: 'quit',
    closeToTray: false,
    inputVolume: 0.5,
    launchAtStartupDefaultApplied: true,
  });
  expect(readFileSync(file, 'utf8')).toBe(`${JSON.stringify(saved, null, 2)}\n`);
  expect(resetDeviceLocalSettings()).toEqual(defaults);
  expect(readDeviceLocalSettings()).toEqual(defaults);
});

test('never writes over settings that cannot be read just now', () => {
  // A link to a folder is there but can't be read as a file. A missing file would count as empty
  // settings, and the write would succeed.
  symlinkSync(folder, file);
  expect(readDeviceLocalSettings()).toEqual(defaults);
  expect(() => writeDeviceLocalSettings({ inputVolume: 0.5 })).toThrow('SETTINGS_WRITE_FAILED');
  // The link is still in place, and nothing, such as a half-finished copy, lies beside it.
  expect(readlinkSync(file)).toBe(folder);
  expect(readdirSync(folder)).toHaveLength(1);
});
