import type { DesktopBridge } from '../../desktop/contract/bridge.ts';
import { type Measure, median, repeat } from './measure.ts';

declare const zuvanDesktop: DesktopBridge;

/** While the host is busy with one thing, no window hears from it. */
export const measure: Measure = async ({ openPerson }) => {
  const { page, desktop, close } = await openPerson();
  await page.locator('[data-nav-key="communities"]').waitFor();
  // Its size is asked for too, and this machine's own holds anything.
  await desktop.evaluate(({ app }) => app.setPath('temp', app.getPath('userData')));

  async function longestPause(during: () => Promise<unknown>): Promise<number> {
    await desktop.evaluate(() => {
      const delay = process.getBuiltinModule('node:perf_hooks').monitorEventLoopDelay({ resolution: 1 });
      delay.enable();
      Object.assign(globalThis, { delay });
    });
    await during();
    return desktop.evaluate(() => (globalThis as unknown as { delay: { max: number } }).delay.max / 1e6);
  }
  const rest = await repeat(10, () => longestPause(() => page.evaluate(() => zuvanDesktop.isWindowMaximized())));
  const times = await repeat(10, () => longestPause(() => page.evaluate(keepHostBusy)));
  await close();
  return [{ name: 'The host answers nobody', times, floor: median(rest), target: 50 }];
};

/** Runs in the page: whatever takes the host some time, side by side. */
async function keepHostBusy() {
  const notificationId = crypto.randomUUID();
  const startedAt = new Date().toISOString();
  const caller = {
    callerId: 'ben',
    callerDisplayName: 'Ben',
    // New each time, so that the host loads and draws it each time.
    callerAvatarUrl: new URL('emoji/fluent-3d/1f44b.png', location.href).href,
    callerAvatarUpdatedAt: startedAt,
    conversationId: 'quay',
  };
  await Promise.all([
    zuvanDesktop.settings.set({ inputVolume: Math.random() }),
    zuvanDesktop.rememberedAuth.get(),
    zuvanDesktop.cache.getUsage(),
    zuvanDesktop.companion.openWindow({ type: 'home' }),
    zuvanDesktop.desktopNotificationToast.show({
      notificationId,
      type: 'dm',
      accent: 'teal',
      title: 'Ben',
      body: 'Hello',
      closeLabel: 'Close',
      soundEnabled: false,
    }),
    zuvanDesktop.incomingCall.show({
      ...caller,
      callType: 'voice',
      startedAt,
      inviteId: notificationId,
      callId: notificationId,
    }),
  ]);
}
