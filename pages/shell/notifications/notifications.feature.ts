import { settingsService } from '#core/settings/settingsService.ts';
import type { Feature } from '../kernel/feature.ts';
import { provide } from '../kernel/service.ts';
import { muteChannel, muteCommunity } from '../menus/menuServices.ts';
import { answerToast } from '../navigation/answerToast.ts';
import { notificationPolicy } from '../navigation/badgeFacts.ts';
import { desktopNotificationToastService } from './desktopNotificationToastService.ts';
import { nativeNotificationService } from './nativeNotificationService.ts';
import { notificationCenter } from './notificationCenter.ts';
import { notificationInbox } from './notificationInbox.ts';
import { notificationPermission } from './notificationPermission.ts';
import { notificationPolicyStateService } from './notificationPolicyStateService.ts';

export const feature: Feature = {
  name: 'notifications',
  provides: [
    provide(notificationCenter, notificationInbox),
    provide(notificationPolicy, notificationPolicyStateService),
    provide(notificationPermission, {
      getStatus: nativeNotificationService.getStatus,
      request: async () => (await nativeNotificationService.requestPermission()).permission,
    }),
    provide(muteChannel, notificationPolicyStateService.setChannelMuted),
    provide(muteCommunity, notificationPolicyStateService.setCommunityMuted),
  ],
  start(shell, userId) {
    let settings = settingsService.getSettings().notificationSettings;
    const stops = [
      notificationPolicyStateService.start(userId),
      notificationInbox.start(userId),
      desktopNotificationToastService.start({
        userId,
        attention: shell.attention,
        onAction: (notification, action) => void answerToast(shell, notification, action),
      }),
      // The account's settings arrive after its first notifications, and decide which of them belong here.
      settingsService.subscribe(({ notificationSettings }) => {
        if (notificationSettings === settings) return;
        settings = notificationSettings;
        notificationInbox.retryRemoteRead();
      }),
    ];
    return () => {
      for (const stop of stops.reverse()) stop();
    };
  },
};
