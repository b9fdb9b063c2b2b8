import { useLoaded } from '#core/loading/useLoaded.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { Stats } from '#ui/lists/Stats.tsx';
import { campaignText } from '../campaignText.ts';
import { sponsoringService } from '../sponsoring/sponsoringService.ts';

/** How far all campaigns of a business are. Nothing where nobody could say. */
export function CampaignTotals({ organizationId }: { organizationId: string }) {
  const { t, locale } = campaignText.useTexts();
  const loaded = useLoaded(organizationId, () => sponsoringService.readSummary(organizationId));
  if (loaded.state !== 'there') return null;
  const { format } = new Intl.NumberFormat(getUiLanguageTag(locale));
  const { draftCampaigns, pendingReviewCampaigns, readyButDisabledCampaigns, rejectedCampaigns } = loaded.data;
  const counts = [
    ['draft', draftCampaigns],
    ['in_review', pendingReviewCampaigns],
    ['approved', readyButDisabledCampaigns],
    ['rejected', rejectedCampaigns],
  ] as const;
  return <Stats rows={counts.map(([state, count]) => ({ label: t(`status.${state}`), value: format(count ?? 0) }))} />;
}
