import { layers } from '../frame/framePlaces.ts';
import type { Feature } from '../kernel/feature.ts';
import { add } from '../kernel/slot.ts';

export const feature: Feature = {
  name: 'surfaces',
  views: {
    mentionFeed: async () => (await import('./HomeScreen.tsx')).HomeScreen,
    notFound: async () => (await import('./NotFoundScreen.tsx')).NotFoundScreen,
  },
  adds: [
    add(layers, 10, {
      name: 'notificationPanel',
      load: async () => (await import('./NotificationPanel.tsx')).NotificationPanel,
    }),
    add(layers, 60, {
      name: 'commandPalette',
      load: async () => (await import('./CommandPalette.tsx')).CommandPalette,
    }),
  ],
};
