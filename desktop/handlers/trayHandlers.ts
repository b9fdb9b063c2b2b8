import { app } from 'electron';
import type { TrayRequests } from '../contract/exchanges/trayExchanges.ts';
import { type Handlers, Refusal } from '../exchanges/handlers.ts';
import { writeDeviceLocalSettings } from '../settings/deviceLocalSettingsStore.ts';
import { opensAtLogin, setOpenAtLogin, supportsLoginItemSettings } from '../start/loginItem.ts';
import type { TrayIcon } from '../tray/tray.ts';
import type { MainWindow } from '../windows/mainWindow.ts';

export const createTrayHandlers = (tray: TrayIcon, mainWindow: MainWindow): Handlers<keyof TrayRequests> => ({
  traySetStatus(_caller, status) {
    tray.updateTrayStatus(status);
    return { status };
  },

  traySetMuted(_caller, muted) {
    tray.updateTrayMuted(muted);
    return { muted };
  },

  traySetCloseToTray(_caller, closeToTray) {
    const { closeBehavior } = writeDeviceLocalSettings({ closeToTray, closeBehavior: closeToTray ? 'tray' : 'quit' });
    return { enabled: closeBehavior === 'tray', supported: tray.isShown };
  },

  trayShowWindow: () => mainWindow.focusMainWindow(),
  trayQuit: () => app.quit(),

  startupGetState() {
    const supported = supportsLoginItemSettings();
    return { supported, enabled: supported && opensAtLogin() };
  },

  startupSetEnabled(_caller, enabled) {
    if (process.env.ZUVAN_RUNTIME_SMOKE === '1') throw new Refusal('STARTUP_DISABLED_FOR_RUNTIME_SMOKE');
    if (!app.isPackaged) throw new Refusal('STARTUP_REQUIRES_PACKAGED_APP');
    if (!supportsLoginItemSettings()) throw new Refusal('STARTUP_UNSUPPORTED');
    const { startupVisibility } = writeDeviceLocalSettings({ launchAtStartupDefaultApplied: true });
    setOpenAtLogin(enabled, startupVisibility);
    return { supported: true, enabled: opensAtLogin() };
  },
});
