import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { homeAside } from '../home/homeParts.ts';

export const feature: Feature = {
  name: 'homeAside',
  adds: [
    add(homeAside, 10, {
      name: 'companion',
      load: async () => (await import('./HomeCompanionRail.tsx')).HomeCompanionRail,
    }),
    add(homeAside, 20, { name: 'discovery', load: async () => (await import('./DiscoveryRail.tsx')).DiscoveryRail }),
  ],
};
