import { managementSections } from '#communities/management/managementSection.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';

export const feature: Feature = {
  name: 'verification',
  adds: [
    add(managementSections, 40, {
      id: 'verification',
      group: 'general',
      icon: 'verified',
      title: locale => createTranslator('common', locale)('communityAdmin.verification'),
      permission: 'manageCommunity',
      load: async () => (await import('./CommunityVerificationSection.tsx')).CommunityVerificationSection,
    }),
  ],
};
