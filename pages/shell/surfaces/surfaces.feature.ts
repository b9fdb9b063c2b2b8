import { isAskingPermission } from '#notifications/inbox/notificationPermission.ts';
import { layers } from '../frame/framePlaces.ts';
import type { Feature } from '../kernel/feature.ts';
import { provide } from '../kernel/service.ts';
import { add } from '../kernel/slot.ts';
import { publicAddressLanding } from '../navigation/navigationServices.ts';
import { NotFoundScreen } from './NotFoundScreen.tsx';

export const feature: Feature = {
  name: 'surfaces',
  views: {
    mentionFeed: async () => (await import('#feed/home/HomeScreen.tsx')).HomeScreen,
    // Not loaded on demand: without a connection it has to be here already.
    notFound: async () => NotFoundScreen,
  },
  provides: [
    provide(
      publicAddressLanding,
      async () => (await import('#communities/membership/PublicAddressLanding.tsx')).PublicAddressLanding,
    ),
  ],
  adds: [
    add(layers, 10, {
      name: 'notificationPanel',
      load: async () => (await import('#notifications/panel/NotificationPanel.tsx')).NotificationPanel,
    }),
    add(layers, 5, {
      name: 'notificationPermissionPrompt',
      load: async () =>
        (await import('#notifications/panel/NotificationPermissionPrompt.tsx')).NotificationPermissionPrompt,
      when: isAskingPermission,
    }),
    add(layers, 60, {
      name: 'commandPalette',
      load: async () => (await import('./CommandPalette.tsx')).CommandPalette,
    }),
  ],
};
