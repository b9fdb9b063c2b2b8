import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { managementSections } from '../management/managementSection.ts';

export const feature: Feature = {
  name: 'community ownership',
  adds: [
    add(managementSections, 40, {
      id: 'danger-zone',
      group: 'safety',
      icon: 'warning',
      title: locale => createTranslator('common', locale)('communityAdmin.dangerZone'),
      ownerOnly: true,
      load: async () => (await import('./CommunityDangerZoneSection.tsx')).CommunityDangerZoneSection,
    }),
  ],
};
