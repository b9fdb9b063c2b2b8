import type { AdCampaignDraft, Planning } from '../campaign.ts';

export const emptyCampaignDraft = ({ startDateMin: day }: Planning): AdCampaignDraft => ({
  name: '',
  objective: 'traffic',
  placements: ['feed'],
  audience: { country: null, language: null },
  budgetMode: 'daily',
  budgetMinor: null,
  startDate: day,
  endDate: day,
  creative: {
    headline: '',
    body: '',
    cta: 'visit_site',
    destinationUrl: '',
    mediaAssetId: null,
    liveSessionId: null,
  },
});
