import { layers, titleBarTools } from '#shell/frame/framePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { ready } from '#shell/kernel/Lazy.tsx';
import { add } from '#shell/kernel/slot.ts';
import { isAskingPermission } from '../inbox/notificationPermission.ts';
import { NotificationBell } from './NotificationBell.tsx';

export const feature: Feature = {
  name: 'notificationPanel',
  adds: [
    add(titleBarTools, 10, { name: 'notifications', load: ready(NotificationBell) }),
    add(layers, 10, {
      name: 'notificationPanel',
      load: async () => (await import('./NotificationPanel.tsx')).NotificationPanel,
    }),
    add(layers, 5, {
      name: 'notificationPermissionPrompt',
      load: async () => (await import('./NotificationPermissionPrompt.tsx')).NotificationPermissionPrompt,
      when: isAskingPermission,
    }),
  ],
};
