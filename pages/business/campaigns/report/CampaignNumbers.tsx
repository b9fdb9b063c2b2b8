/*
 * Loads the report of one campaign and shows its totals, then its impressions by day. The days
 * take one of three forms: a chart from two days on, a plain row for a single day, and a hint when
 * there are none. That hint tells numbers held back below a threshold from numbers that weren't
 * measured.
 */
import { useLoaded } from '#core/loading/useLoaded.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { writePercent } from '#i18n/languages/writePercent.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Chart } from '#ui/data/Chart.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { Stats } from '#ui/lists/Stats.tsx';
import type { AdCampaign } from '../campaign.ts';
import { campaignText, writeNearDay } from '../campaignText.ts';
import { campaignService } from '../parts/campaignService.ts';

interface CampaignNumbersProps {
  organizationId: string;
  campaign: Pick<AdCampaign, 'id' | 'updatedAt'>;
}

/** How often an ad was seen. */
export function CampaignNumbers({ organizationId, campaign: { id, updatedAt } }: CampaignNumbersProps) {
  const { t, locale } = campaignText.useTexts();
  // The key holds updatedAt beside the id, so a campaign that was changed counts as something new
  // to load and doesn't keep the report of its earlier state.
  const loaded = useLoaded(`${id} ${updatedAt}`, () => campaignService.report(organizationId, id));
  // Null is written as unmeasured, 0 as a number. Clicks and click rate drop their row instead
  // when they are null, and the chart draws a null day as 0.
  const write = (count: number | null) => (count === null ? t('report.unmeasured') : writeNumber(count, locale));
  // The click rate is divided by 10,000 before it is written: a ctrBps of 125 becomes 0.0125,
  // which is 1.25 percent.
  return (
    <WhenLoaded loaded={loaded} skeleton={<Skeleton rows={2} />}>
      {({ impressions, eligibleImpressions, clicks, ctrBps, daily, privacyState }) => (
        <>
          <Stats
            rows={[
              { label: t('report.impressions'), value: write(impressions) },
              { label: t('report.watched'), value: write(eligibleImpressions) },
              ...(clicks === null ? [] : [{ label: t('report.clicks'), value: write(clicks) }]),
              ...(ctrBps === null ? [] : [{ label: t('report.ctr'), value: writePercent(ctrBps / 10_000, locale, 2) }]),
            ]}
          />
          <section>
            <GroupHeading>{t('report.daily')}</GroupHeading>
            {daily.length > 1 && (
              <Chart
                label={t('report.daily')}
                series={[{ label: t('report.impressions'), values: daily.map(day => day.impressions ?? 0) }]}
                times={daily.map(({ date }) => writeNearDay(date, locale))}
              />
            )}
            {daily.length === 1 && (
              <KeyValue
                rows={daily.map(day => ({ label: writeNearDay(day.date, locale), value: write(day.impressions) }))}
              />
            )}
            {!daily.length && (
              <p className="business-campaign-hint">
                {t(privacyState === 'below_threshold' ? 'report.suppressed' : 'report.unmeasured')}
              </p>
            )}
          </section>
          <p className="business-campaign-hint">{t('report.privacy')}</p>
        </>
      )}
    </WhenLoaded>
  );
}
