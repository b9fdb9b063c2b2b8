import { profileParts, profileSections } from '#people/profile/profilePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';

export const feature: Feature = {
  name: 'streamSchedule',
  adds: [
    add(profileSections, 10, {
      name: 'nextStream',
      load: async () => (await import('./NextStream.tsx')).NextStream,
    }),
    add(profileParts, 40, {
      tab: 'schedule',
      name: 'schedule',
      load: async () => (await import('./BroadcasterSchedulePanel.tsx')).BroadcasterSchedulePanel,
    }),
  ],
};
