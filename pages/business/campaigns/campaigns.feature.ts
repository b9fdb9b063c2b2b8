import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { overviewPieces } from '../owner/overviewPieces.ts';
import { ownerSections } from '../owner/ownerSections.ts';
import { recentEvents } from '../owner/recentEvents.ts';

/** The campaigns of a business, if the backend has any for this person. */
async function findCampaigns(organizationId: string) {
  const { campaignService } = await import('./campaignService.ts');
  const answer = await campaignService.list(organizationId);
  return answer.ok && answer.data.capabilities.canRead ? answer.data.campaigns : undefined;
}

export const feature: Feature = {
  name: 'campaigns',
  adds: [
    add(overviewPieces, 10, {
      name: 'campaigns',
      load: async () => (await import('./CampaignsOverview.tsx')).CampaignsOverview,
    }),
    add(recentEvents, 10, {
      list: async organizationId =>
        ((await findCampaigns(organizationId)) ?? []).map(({ name: title, updatedAt: time }) => ({ title, time })),
    }),
    add(ownerSections, 30, {
      key: 'campaigns',
      icon: 'megaphone',
      isOffered: async organizationId => (await findCampaigns(organizationId)) !== undefined,
      label: locale => createTranslator('businessOwner', locale)('campaigns.title'),
      load: async () => (await import('./CampaignsSection.tsx')).CampaignsSection,
    }),
  ],
};
