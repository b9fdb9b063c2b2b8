/*
 * Turns the status of a campaign into the tone and text of a notice, with the reason where it was
 * rejected or needs changes.
 */
import type { ComponentProps } from 'react';
import type { UiLanguageCode } from '#contract/languages.ts';
import type { Notice } from '#ui/notices/Notice.tsx';
import { type AdCampaign, policyReasons } from '../campaign.ts';
import { campaignText } from '../campaignText.ts';

interface Standing {
  readonly tone: ComponentProps<typeof Notice>['tone'];
  readonly text: string;
}

/** What operators say about a campaign. Nothing while they have no say in it. */
export function writeStanding(
  { status, safeReviewReason }: Pick<AdCampaign, 'status' | 'safeReviewReason'>,
  locale: UiLanguageCode,
): Standing | undefined {
  const t = campaignText.createTranslator(locale);
  switch (status) {
    case 'submitted':
    case 'in_review':
      return { tone: 'info', text: t('review.pending') };
    case 'approved':
      return { tone: 'success', text: t('review.approved') };
    case 'rejected':
    case 'requires_changes': {
      // Lowercased first, then looked up in policyReasons. A missing or unknown reason becomes
      // 'other', so the translator is never asked for a reason outside the list.
      const reason = policyReasons.find(one => one === safeReviewReason?.toLowerCase()) ?? 'other';
      const tone = status === 'rejected' ? 'danger' : 'warning';
      return { tone, text: t('review.change', { reason: t(`reason.${reason}`) }) };
    }
    // Drafts, paused and archived campaigns end here, and the caller shows no notice.
    default:
      return undefined;
  }
}
