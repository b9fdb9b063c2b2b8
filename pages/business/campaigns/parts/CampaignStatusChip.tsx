import { Tag, type TagProps } from '#ui/controls/Tag.tsx';
import type { CampaignState } from '../campaign.ts';
import { campaignText } from '../campaignText.ts';

const tones: Partial<Record<CampaignState, TagProps['tone']>> = {
  submitted: 'info',
  in_review: 'info',
  approved: 'success',
  rejected: 'danger',
  requires_changes: 'warning',
};

export function CampaignStatusChip({ status }: { status: CampaignState }) {
  const { t } = campaignText.useTexts();
  // Whether somebody has begun to look at it makes no difference to those who wait.
  return <Tag tone={tones[status]}>{t(`status.${status === 'submitted' ? 'in_review' : status}`)}</Tag>;
}
