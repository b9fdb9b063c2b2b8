import { app, Menu, type MenuItemConstructorOptions, nativeImage, nativeTheme, Tray } from 'electron';
import type { CompanionWindowManager } from '../companion/companionWindowManager.ts';
import { offersCompanions } from '../companion/offersCompanions.ts';
import type { TrayActionEvent, TrayStatus } from '../contract/exchanges/trayExchanges.ts';
import { APP_ICON_PATH, brandIcon, DESKTOP_APP_CONFIG } from '../start/appConfig.ts';
import { translateMain } from '../texts/mainLocale.ts';
import type { MainWindow } from '../windows/mainWindow.ts';

const statuses: TrayStatus[] = ['online', 'idle', 'dnd', 'invisible'];

export type TrayIcon = ReturnType<typeof createTrayIcon>;

/** The icon in the tray. Its status and its muted state are the page's too; each start begins online and unmuted. */
export function createTrayIcon(mainWindow: MainWindow, companions: CompanionWindowManager) {
  let tray: Tray | null = null;
  let trayStatus: TrayStatus = 'online';
  let trayMuted = false;

  const sendTrayAction = (action: TrayActionEvent['action']) =>
    mainWindow.tell('trayAction', { action, status: trayStatus, muted: trayMuted });

  function openMainWindow() {
    companions.returnToMain();
    mainWindow.focusMainWindow();
    sendTrayAction('open');
  }

  function updateTrayStatus(chosen: TrayStatus) {
    trayStatus = chosen;
    refreshTray();
    sendTrayAction(trayStatus);
  }

  function updateTrayMuted(chosen: boolean) {
    trayMuted = chosen;
    refreshTray();
    sendTrayAction('mute');
  }

  const companionItems = (): MenuItemConstructorOptions[] => [
    { label: translateMain('tray.openCompanion'), click: () => void companions.enterMode() },
    { type: 'separator' },
  ];

  function refreshTray() {
    const parts = [DESKTOP_APP_CONFIG.name, translateMain(`tray.status.${trayStatus}`)];
    tray?.setToolTip([...parts, ...(trayMuted ? [translateMain('tray.tooltipMuted')] : [])].join(' - '));
    tray?.setContextMenu(
      Menu.buildFromTemplate([
        ...(offersCompanions ? companionItems() : []),
        { label: translateMain('tray.openDesktop'), click: openMainWindow },
        { type: 'separator' },
        {
          label: translateMain('tray.setStatus'),
          submenu: statuses.map(each => ({
            label: translateMain(`tray.status.${each}`),
            type: 'radio',
            checked: each === trayStatus,
            click: () => updateTrayStatus(each),
          })),
        },
        {
          label: translateMain('tray.muteNotifications'),
          type: 'checkbox',
          checked: trayMuted,
          click: () => updateTrayMuted(!trayMuted),
        },
        { type: 'separator' },
        {
          label: translateMain('tray.settings'),
          click() {
            mainWindow.focusMainWindow();
            mainWindow.deliver('trayAction', { action: 'settings', status: trayStatus, muted: trayMuted });
          },
        },
        {
          label: translateMain('tray.quit'),
          click() {
            sendTrayAction('quit');
            app.quit();
          },
        },
      ]),
    );
  }

  return {
    /** A desktop without a tray leaves this false. */
    get isShown() {
      return tray !== null;
    },
    createTray() {
      try {
        tray = new Tray(loadTrayIcon());
        tray.on('click', openMainWindow);
        nativeTheme.on('updated', () => tray?.setImage(loadTrayIcon()));
        refreshTray();
      } catch (error) {
        tray = null;
        console.warn('There is no icon in the tray:', error);
      }
    },
    /** After a change of language. */
    refreshTray,
    updateTrayStatus,
    updateTrayMuted,
  };
}

/** The icon that stands out on the taskbar, whose theme on Windows is not that of the programs. */
function loadTrayIcon() {
  const isDark =
    process.platform === 'win32'
      ? nativeTheme.shouldUseDarkColorsForSystemIntegratedUI
      : nativeTheme.shouldUseDarkColors;
  const icon = nativeImage.createFromPath(brandIcon(isDark ? 'tray-icon' : 'tray-icon-light'));
  return icon.isEmpty() ? nativeImage.createFromPath(APP_ICON_PATH) : icon;
}
