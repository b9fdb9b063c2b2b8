/*
 * Adds the developer portal's row to the Advanced section of the settings, and loads its code only
 * when that piece is needed.
 */
import { settingsPieces } from '#settings/dialog/settingsPages.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';

export const feature: Feature = {
  name: 'developer',
  adds: [
    add(settingsPieces, 20, {
      section: 'Advanced',
      name: 'developer',
      load: async () => (await import('./DeveloperPortalRow.tsx')).DeveloperPortalRow,
    }),
  ],
};
