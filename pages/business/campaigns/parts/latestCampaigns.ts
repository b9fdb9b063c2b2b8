import { isUnclear } from '#core/backend/keepRequestId.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { AdCampaignListReply } from './campaignService.ts';

/** In milliseconds: the menu of a business, its latest events and its overview ask within moments of each other. */
const freshness = 15_000;

/** The campaigns of a business, read once for all who tell of them at the same time. */
export const latestCampaigns = kept('latestCampaigns', () => {
  const asked = new Map<
    string,
    { readonly at: number; readonly answer: Promise<ServiceResult<AdCampaignListReply>> }
  >();

  async function read(organizationId: string): Promise<ServiceResult<AdCampaignListReply>> {
    const { campaignService } = await import('./campaignService.ts');
    const answer = await campaignService.list(organizationId);
    // Whoever asks next may have a connection again.
    if (!answer.ok) asked.delete(organizationId);
    return answer;
  }
  async function find(organizationId: string): Promise<ServiceResult<AdCampaignListReply>> {
    const last = asked.get(organizationId);
    if (last && Date.now() - last.at < freshness) {
      const answer = await last.answer;
      // It was on its way before this question: the connection may have come back since.
      return isUnclear(answer) ? find(organizationId) : answer;
    }
    const answer = read(organizationId);
    asked.set(organizationId, { at: Date.now(), answer });
    return answer;
  }
  return {
    find,
    /** For whoever may have changed them. */
    forget: (organizationId: string) => void asked.delete(organizationId),
  };
});
