import { channelActions, profileParts, profileSections } from '#people/profile/profilePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';

export const feature: Feature = {
  name: 'broadcasterChannel',
  adds: [
    add(profileSections, 5, { name: 'live', load: async () => (await import('./HomeLive.tsx')).HomeLive }),
    add(channelActions, 20, {
      name: 'streamNews',
      load: async () => (await import('./StreamNews.tsx')).StreamNews,
    }),
    add(profileParts, 20, {
      tab: 'live',
      name: 'live',
      load: async () => (await import('./LivePart.tsx')).LivePart,
    }),
  ],
};
