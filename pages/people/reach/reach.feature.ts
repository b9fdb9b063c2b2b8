/*
 * Adds the privacy page to the settings dialog, and fetches the page's code only when load is
 * called.
 */
import { settingsPages } from '#settings/dialog/settingsPages.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';

export const feature: Feature = {
  name: 'reach',
  adds: [
    add(settingsPages, 25, {
      section: 'Privacy & Safety',
      icon: 'lock',
      description: 'privacy.description',
      load: async () => (await import('./PrivacySettings.tsx')).PrivacySettings,
    }),
  ],
};
