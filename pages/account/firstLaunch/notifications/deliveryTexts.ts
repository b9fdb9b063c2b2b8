import type { NativeNotificationCapability } from '#notifications/toasts/nativeNotificationService.ts';

/** Whether notifications of the system can reach the person here. */
export const deliveryTexts = {
  'native-checking': 'notifications.statusChecking',
  'native-available': 'notifications.statusAvailable',
  'browser-granted': 'notifications.statusAvailable',
  'browser-permission-required': 'notifications.statusPermissionRequired',
  'browser-blocked': 'notifications.statusBlocked',
  'native-unsupported': 'notifications.statusUnsupported',
  unsupported: 'notifications.statusUnsupported',
} as const satisfies Record<NativeNotificationCapability, string>;
