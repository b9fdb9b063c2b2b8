import { useLoaded } from '#core/loading/useLoaded.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { Stats } from '#ui/lists/Stats.tsx';
import { campaignText } from '../campaignText.ts';
import { sponsoringService } from '../sponsoring/sponsoringService.ts';

/** How far all campaigns of a business are. Nothing where nobody could say. */
export function CampaignTotals({ organizationId }: { organizationId: string }) {
  const { t, locale } = campaignText.useTexts();
  const loaded = useLoaded(organizationId, () => sponsoringService.getBusinessCampaignSummary(organizationId));
  if (loaded.state === 'failed') return null;
  // They keep their place, so that the list below doesn't move.
  const found = loaded.data;
  const counts = [
    ['draft', found?.draftCampaigns],
    ['in_review', found?.pendingReviewCampaigns],
    ['approved', found?.readyButDisabledCampaigns],
    ['rejected', found?.rejectedCampaigns],
  ] as const;
  return (
    <Stats
      rows={counts.map(([state, count]) => ({
        label: t(`status.${state}`),
        value: found ? writeNumber(count ?? 0, locale) : '—',
      }))}
    />
  );
}
