import { isUnclear } from '#core/backend/keepRequestId.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { add } from '#shell/kernel/slot.ts';
import { overviewPieces } from '../owner/overviewPieces.ts';
import { ownerSections } from '../owner/ownerSections.ts';
import { recentEvents } from '../owner/recentEvents.ts';
import { reportPieces } from '../owner/reportPieces.ts';
import { latestCampaigns } from './parts/latestCampaigns.ts';

/** Fails only while nobody knows. */
async function mayRead(organizationId: string, { use }: Shell): Promise<ServiceResult<boolean>> {
  const answer = await use(latestCampaigns).find(organizationId);
  return !answer.ok && isUnclear(answer) ? answer : { ok: true, data: answer.ok };
}

/** The first campaigns of a business, if the backend has any for this person. */
async function findCampaigns(organizationId: string, { use }: Shell) {
  const answer = await use(latestCampaigns).find(organizationId);
  return answer.ok ? answer.data.campaigns.slice(0, mostEvents) : [];
}
const mostEvents = 3;

export const feature: Feature = {
  name: 'campaigns',
  adds: [
    add(overviewPieces, 10, {
      name: 'campaigns',
      load: async () => (await import('./parts/CampaignsOverview.tsx')).CampaignsOverview,
    }),
    add(reportPieces, 10, {
      name: 'sponsoredStreams',
      load: async () => (await import('./sponsoring/SponsoredStreams.tsx')).SponsoredStreams,
    }),
    add(recentEvents, 10, {
      list: async (organizationId, shell) =>
        (await findCampaigns(organizationId, shell)).map(({ name: title, updatedAt: time }) => ({
          title,
          time,
        })),
    }),
    add(ownerSections, 30, {
      key: 'campaigns',
      icon: 'megaphone',
      isOffered: mayRead,
      label: locale => createTranslator('businessOwner', locale)('campaigns.title'),
      load: async () => (await import('./parts/CampaignsScreen.tsx')).CampaignsScreen,
    }),
  ],
};
