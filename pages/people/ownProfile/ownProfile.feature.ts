import { settingsPages } from '#settings/dialog/settingsPages.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';

export const feature: Feature = {
  name: 'ownProfile',
  adds: [
    add(settingsPages, 5, {
      section: 'Profile',
      icon: 'user',
      description: 'profile.description',
      load: async () => (await import('./ProfileSettings.tsx')).ProfileSettings,
    }),
  ],
};
