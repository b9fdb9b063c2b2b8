import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { overviewPieces } from '../owner/overviewPieces.ts';
import { ownerSections } from '../owner/ownerSections.ts';
import { campaignEditors, campaignReaders } from './campaignRoles.ts';

export const feature: Feature = {
  name: 'campaigns',
  adds: [
    add(overviewPieces, 10, {
      name: 'campaigns',
      roles: campaignReaders,
      load: async () => (await import('./CampaignsOverview.tsx')).CampaignsOverview,
    }),
    add(ownerSections, 30, {
      key: 'campaigns',
      icon: 'megaphone',
      roles: campaignReaders,
      editors: campaignEditors,
      label: locale => createTranslator('businessOwner', locale)('campaigns.title'),
      load: async () => (await import('./CampaignsSection.tsx')).CampaignsSection,
    }),
  ],
};
