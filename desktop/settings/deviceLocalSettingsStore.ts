import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { app } from 'electron';
import { isRecord } from '../contract/exchanges/reader.ts';
import type { DeviceLocalSettings, SettingsPatch } from '../contract/exchanges/settingsExchanges.ts';
import { writeFileAtomically } from '../files/atomicFile.ts';
import { readPresentFile } from '../files/readPresentFile.ts';
import { normalizeDeviceLocalSettings } from './normalizeDeviceLocalSettings.ts';

type Change = SettingsPatch & Partial<Pick<DeviceLocalSettings, 'launchAtStartupDefaultApplied'>>;

const settingsFile = () => join(app.getPath('userData'), 'device-local-settings.v1.json');

/** What belongs to this machine and has to be known before any page runs. Every call reads the file. */
export function readDeviceLocalSettings(): DeviceLocalSettings {
  try {
    return readFile();
  } catch {
    return normalizeDeviceLocalSettings({});
  }
}

/** Fails with "SETTINGS_WRITE_FAILED" and then leaves the file as it was. */
export const writeDeviceLocalSettings = (change: Change): DeviceLocalSettings =>
  save(() => ({ ...readFile(), ...change }));

/** Fails like a write. */
export const resetDeviceLocalSettings = (): DeviceLocalSettings => save(() => ({}));

/**
 * Fails when a file is there that can't be read now, such as one that a virus scanner holds: written over, it would
 * lose everything that the person has set.
 */
function readFile(): DeviceLocalSettings {
  return normalizeDeviceLocalSettings(parse(readPresentFile(settingsFile())?.toString() ?? ''));
}

function parse(text: string): Record<string, unknown> {
  try {
    const stored: unknown = JSON.parse(text);
    return isRecord(stored) ? stored : {};
  } catch {
    return {};
  }
}

function save(change: () => Record<string, unknown>): DeviceLocalSettings {
  try {
    const settings = normalizeDeviceLocalSettings(change());
    mkdirSync(app.getPath('userData'), { recursive: true });
    writeFileAtomically(settingsFile(), `${JSON.stringify(settings, null, 2)}\n`);
    return settings;
  } catch (cause) {
    throw new Error('SETTINGS_WRITE_FAILED', { cause });
  }
}
