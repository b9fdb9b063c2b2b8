import { settingsPieces } from '#settings/dialog/settingsPages.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';

export const feature: Feature = {
  name: 'ownData',
  adds: [
    add(settingsPieces, 50, {
      section: 'Account',
      name: 'export',
      load: async () => (await import('./export/DataExportCard.tsx')).DataExportCard,
    }),
    add(settingsPieces, 60, {
      section: 'Account',
      name: 'deletion',
      load: async () => (await import('./leaving/AccountDeletionCard.tsx')).AccountDeletionCard,
    }),
  ],
};
