import { muteChannel, muteCommunity } from '#communities/menus/menuServices.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { provide } from '#shell/kernel/service.ts';
import { notificationPolicy } from '#shell/navigation/badgeFacts.ts';
import { answerToast } from '../opening/answerToast.ts';
import { notificationPolicyStateService } from '../routing/notificationPolicyStateService.ts';
import { desktopNotificationToastService } from '../toasts/desktopNotificationToastService.ts';
import { nativeNotificationService } from '../toasts/nativeNotificationService.ts';
import { notificationCenter } from './notificationCenter.ts';
import { notificationInbox } from './notificationInbox.ts';
import { notificationPermission } from './notificationPermission.ts';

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
  start(shell) {
    const { userId } = shell;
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
