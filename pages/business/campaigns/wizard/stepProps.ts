import type { CampaignDraft, CampaignFault } from '../campaign.ts';

/** What each step of the wizard gets. */
export interface StepProps {
  draft: CampaignDraft;
  onChange(changes: Partial<CampaignDraft>): void;
  /** What is wrong there, once somebody wanted to go on. */
  errorOf(fault: CampaignFault): string | undefined;
}
