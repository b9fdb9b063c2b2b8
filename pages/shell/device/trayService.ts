import type { DesktopBridge } from '#contract/bridge.ts';
import type { TrayStatus } from '#contract/exchanges/trayExchanges.ts';
import { bridge } from '#core/bridge/bridge.ts';
import { desktopBehaviorService } from './desktopBehaviorService.ts';

type Tray = DesktopBridge['tray'];

const describeCloseToTray = () => {
  const { closeBehavior, trayAvailable } = desktopBehaviorService.getSnapshot();
  return { native: bridge()?.tray !== undefined, enabled: closeBehavior === 'tray', supported: trayAvailable };
};

/** The application's icon beside the clock. Pages without a host answer as if it had done what they ask. */
export const trayService = {
  isNativeAvailable: (): boolean => bridge()?.tray !== undefined,
  setStatus: async (status: TrayStatus) =>
    (await bridge()?.tray?.setStatus(status)) ?? { ok: true, native: false, action: status },
  setMuted: async (muted: boolean) =>
    (await bridge()?.tray?.setMuted(muted)) ?? { ok: true, native: false, action: 'mute', muted },
  showWindow: async () => (await bridge()?.tray?.showWindow()) ?? { ok: true, native: false, action: 'open' },
  quit: async () => (await bridge()?.tray?.quit()) ?? { ok: true, native: false, action: 'quit' },
  onAction: (listener: Parameters<Tray['onAction']>[0]): (() => void) =>
    bridge()?.tray?.onAction(listener) ?? (() => {}),

  getCloseToTrayEnabled: (): boolean => describeCloseToTray().enabled,
  /** Refused where there is no tray to come back from. */
  async setCloseToTrayEnabled(isOn: boolean) {
    const { closeBehavior } = await desktopBehaviorService.updatePreferences({ closeBehavior: isOn ? 'tray' : 'quit' });
    return { ok: (closeBehavior === 'tray') === isOn, ...describeCloseToTray() };
  },
  async syncCloseToTrayPreference() {
    await desktopBehaviorService.refresh();
    return { ok: true, ...describeCloseToTray() };
  },
};
