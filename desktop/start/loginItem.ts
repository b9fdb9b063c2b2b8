import { app } from 'electron';
import type { DeviceLocalSettings } from '../contract/exchanges/settingsExchanges.ts';
import { readDeviceLocalSettings, writeDeviceLocalSettings } from '../settings/deviceLocalSettingsStore.ts';
import { ZUVAN_LOGIN_STARTUP_FLAG } from './launch.ts';

type Visibility = DeviceLocalSettings['startupVisibility'];

const argumentsFor = (visibility: Visibility) => (visibility === 'tray' ? [ZUVAN_LOGIN_STARTUP_FLAG] : []);

/** Windows reads it as a command, which ends at the first space unless it is quoted. */
const programPath = () => (process.platform === 'win32' ? `"${process.execPath}"` : process.execPath);

export const supportsLoginItemSettings = (): boolean =>
  app.isPackaged && ['win32', 'darwin'].includes(process.platform);

export function opensAtLogin(): boolean {
  const item = app.getLoginItemSettings({ path: programPath() });
  // There `openAtLogin` is about an item with exactly these arguments.
  return process.platform === 'win32' ? item.executableWillLaunchAtLogin : item.openAtLogin;
}

export function setOpenAtLogin(openAtLogin: boolean, visibility: Visibility) {
  app.setLoginItemSettings({ openAtLogin, path: programPath(), args: openAtLogin ? argumentsFor(visibility) : [] });
}

/** Whether the system started the application, and not a person. */
export function isLoginStartupLaunch(): boolean {
  if (process.argv.includes(ZUVAN_LOGIN_STARTUP_FLAG)) return true;
  try {
    return supportsLoginItemSettings() && app.getLoginItemSettings().wasOpenedAtLogin;
  } catch (error) {
    console.warn('The system does not tell who started the application:', error);
    return false;
  }
}

/** Keeps the arguments in step with the settings, which hold also if the system refuses. An off item stays off. */
export function syncLoginItemArgumentsForVisibility(visibility: Visibility) {
  try {
    if (supportsLoginItemSettings() && opensAtLogin()) setOpenAtLogin(true, visibility);
  } catch (error) {
    console.warn('The start at login keeps its arguments:', error);
  }
}

/** A new application starts at login until the person decides otherwise. Runs that only test it change nothing. */
export function applyLaunchAtStartupDefault() {
  const { ZUVAN_E2E_INSTANCE_ID, ZUVAN_RUNTIME_SMOKE } = process.env;
  if (ZUVAN_E2E_INSTANCE_ID?.trim() || ZUVAN_RUNTIME_SMOKE === '1' || !supportsLoginItemSettings()) return;
  try {
    const { launchAtStartupDefaultApplied, startupVisibility } = readDeviceLocalSettings();
    if (launchAtStartupDefaultApplied) return;
    if (!opensAtLogin()) setOpenAtLogin(true, startupVisibility);
    writeDeviceLocalSettings({ launchAtStartupDefaultApplied: true });
  } catch (error) {
    console.warn('Starting at login waits for the next start:', error);
  }
}
