import type { Feature } from '#shell/kernel/feature.ts';
import { kept } from '#shell/kernel/kept.ts';
import { provide } from '#shell/kernel/service.ts';
import { notificationPolicy } from '#shell/navigation/badgeFacts.ts';
import { notificationPolicyStateService } from '../routing/notificationPolicyStateService.ts';
import { desktopNotificationToastService } from '../toasts/desktopNotificationToastService.ts';
import { nativeNotificationService } from '../toasts/nativeNotificationService.ts';
import { notificationCenter } from './notificationCenter.ts';
import { notificationPermission } from './notificationPermission.ts';

const systemPermission = kept('notificationPermission', ({ use }) => {
  const { getStatus, requestPermission } = use(nativeNotificationService);
  return { getStatus, request: async () => (await requestPermission()).permission };
});

export const feature: Feature = {
  name: 'notifications',
  keeps: [notificationPolicyStateService, notificationCenter, desktopNotificationToastService],
  provides: [
    provide(notificationPolicy, notificationPolicyStateService),
    provide(notificationPermission, systemPermission),
  ],
};
