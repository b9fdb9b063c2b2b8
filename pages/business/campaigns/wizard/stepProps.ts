import type { AdCampaignDraft, CampaignFault } from '../campaign.ts';

/** What each step of the wizard gets. */
export interface StepProps {
  draft: AdCampaignDraft;
  onChange(changes: Partial<AdCampaignDraft>): void;
  /** What is wrong there, once somebody wanted to go on. */
  errorOf(fault: CampaignFault): string | undefined;
}
