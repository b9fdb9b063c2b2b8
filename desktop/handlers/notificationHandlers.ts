import { Notification } from 'electron';
import type { NativeNotification } from '../contract/bridge.ts';
import type { NotificationRequests } from '../contract/exchanges/notificationExchanges.ts';
import { type Handlers, Refusal } from '../exchanges/handlers.ts';
import { timeIpc } from '../health/processHealth.ts';
import { translateMain } from '../texts/mainLocale.ts';
import type { DesktopNotificationToastHost } from '../toasts/desktopNotificationToastHost.ts';

const TEST_NOTIFICATION_MIN_INTERVAL_MS = 1000;

export function createNotificationHandlers(
  cards: DesktopNotificationToastHost,
  openLink: (link: string) => void,
): Handlers<keyof NotificationRequests> {
  /** One that nobody holds may vanish before it is clicked. */
  const shown = new Set<Notification>();
  let lastTestNotificationAt = Number.NEGATIVE_INFINITY;

  function show({ title, body = '', silent = false, deepLink }: NativeNotification) {
    const notification = new Notification({ title, body, silent });
    shown.add(notification);
    // Windows calls it closed as well when it moves to the notification centre, where people click it later.
    notification.on('close', ({ reason }) => reason === 'timedOut' || shown.delete(notification));
    notification.on('click', () => {
      shown.delete(notification);
      if (deepLink) openLink(deepLink);
    });
    notification.show();
  }

  function requireSupport() {
    if (!Notification.isSupported()) throw new Refusal('NOTIFICATIONS_UNSUPPORTED');
  }

  return {
    async notificationShow(_caller, notification) {
      requireSupport();
      await timeIpc('notification_show', () => show(notification));
    },

    notificationGetCapability: () => ({ supported: Notification.isSupported() }),

    notificationSendTest() {
      requireSupport();
      if (performance.now() - lastTestNotificationAt < TEST_NOTIFICATION_MIN_INTERVAL_MS)
        throw new Refusal('TEST_NOTIFICATION_THROTTLED');
      lastTestNotificationAt = performance.now();
      show({ title: translateMain('notification.testTitle'), body: translateMain('notification.testBody') });
    },

    desktopNotificationToastShow: (_caller, card) => cards.showDesktopNotificationToast(card),

    desktopNotificationToastWithdraw: (_caller, notificationIds) => cards.withdraw(notificationIds),

    desktopNotificationToastAction(_caller, { action, notificationId }) {
      if (!cards.handleDesktopNotificationToastAction(action, notificationId))
        throw new Refusal('INVALID_DESKTOP_NOTIFICATION_TOAST_ACTION');
    },
  };
}
