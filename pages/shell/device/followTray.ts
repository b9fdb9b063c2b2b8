import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { type PresencePreference, presenceControl } from '../chrome/presenceControl.ts';
import type { Shell } from '../kernel/shell.ts';
import { notificationPolicy } from '../navigation/badgeFacts.ts';
import { systemText } from '../notices/systemText.ts';
import { trayService } from './trayService.ts';

/**
 * What people choose in the tray's menu holds in the application, and the menu shows what holds there. Answers the
 * function that ends it.
 */
export function followTray({ overlays, use }: Pick<Shell, 'overlays' | 'use'>): () => void {
  const presence = use(presenceControl);
  const policy = use(notificationPolicy);
  const status = createDisplay(trayService.setStatus);
  const muted = createDisplay(trayService.setMuted);
  const showStatus = () => presence && status.show(presence.getSnapshot());
  const showMuted = () => muted.show(policy.getSnapshot().doNotDisturb);

  // The bridge keeps reports until somebody listens: one of before a sign-out may come with the next sign-in.
  async function setStatus(chosen: PresencePreference): Promise<void> {
    if (!presence || chosen === presence.getSnapshot()) return;
    await presence.setPreference(chosen);
    if (chosen !== presence.getSnapshot()) return void showStatus();
    pushToast(systemText('system.desktopStatusSet', { status: systemText(`presence.visibility.${chosen}`) }));
  }

  function setMuted(isMuted: boolean): void {
    if (isMuted === policy.getSnapshot().doNotDisturb) return;
    policy.setDoNotDisturb(isMuted);
    pushToast(systemText(isMuted ? 'system.desktopMuted' : 'system.desktopUnmuted'));
  }

  const stops = [
    trayService.onAction(event => {
      if (event.action === 'settings') overlays.openSettings();
      else if (event.action === 'mute' && !muted.isEcho(event.muted)) setMuted(event.muted);
      else if (event.action === event.status && !status.isEcho(event.status)) void setStatus(event.status);
    }),
    presence?.subscribe(showStatus),
    policy.subscribe(showMuted),
  ];
  showStatus();
  showMuted();
  return () => {
    for (const stop of stops) stop?.();
  };
}

/** The host reports each change of its menu, also those that the page has asked for: they are no news. */
function createDisplay<Value>(set: (value: Value) => Promise<unknown>) {
  const asked: Value[] = [];
  let shown: Value | undefined;
  return {
    show(value: Value): void {
      if (value === shown) return;
      shown = value;
      asked.push(value);
      void set(value);
    },
    isEcho(value: Value): boolean {
      shown = value;
      if (value !== asked[0]) return false;
      asked.shift();
      return true;
    },
  };
}
