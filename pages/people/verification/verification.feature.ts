import { managementSections } from '#communities/management/managementSection.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { ownProfileSections } from '../profile/profilePlaces.ts';

export const feature: Feature = {
  name: 'verification',
  adds: [
    add(ownProfileSections, 10, {
      name: 'verification',
      load: async () => (await import('./ProfileVerificationRow.tsx')).ProfileVerificationRow,
    }),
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
