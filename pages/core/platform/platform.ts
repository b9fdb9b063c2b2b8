import { bridge } from '../bridge/bridge.ts';

export interface Platform {
  readonly kind: 'desktop' | 'browser';
  readonly clipboard: { writeText(text: string): Promise<{ ok: boolean }> };
  readonly notifications: {
    isAvailable(): boolean;
    show(notification: { title: string; body?: string; tag?: string }): Promise<{ ok: boolean }>;
  };
}

/** The machine behind the page: the host where there is one, else the browser. */
export const platform: Platform = {
  get kind() {
    return bridge() ? 'desktop' : 'browser';
  },
  clipboard: {
    writeText: text =>
      answer(async () => {
        const clipboard = bridge()?.clipboard;
        if (clipboard) return (await clipboard.writeText(text)).ok;
        await navigator.clipboard.writeText(text);
        return true;
      }),
  },
  notifications: {
    isAvailable: () =>
      Boolean(bridge()?.showNotification) ||
      (typeof Notification !== 'undefined' && Notification.permission === 'granted'),
    show: ({ title, body = '', tag }) =>
      answer(async () => {
        const showNotification = bridge()?.showNotification;
        if (showNotification) return (await showNotification({ title, body })).ok;
        if (!platform.notifications.isAvailable()) return false;
        new Notification(title, { body, ...(tag && { tag }) });
        return true;
      }),
  },
};

/** Callers tell their user that it didn't work; why, only the browser knows. */
async function answer(operation: () => Promise<boolean>): Promise<{ ok: boolean }> {
  try {
    return { ok: await operation() };
  } catch {
    return { ok: false };
  }
}
