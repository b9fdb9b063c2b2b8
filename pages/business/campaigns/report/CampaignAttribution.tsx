/*
 * Loads the attribution summary of one campaign and shows touches, conversions and how far they
 * can be trusted, or a single hint when there is nothing to tell.
 */
import { useLoaded } from '#core/loading/useLoaded.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { campaignText } from '../campaignText.ts';
import { campaignService } from '../parts/campaignService.ts';

/** What a campaign has brought, as far as somebody could tell where people came from. */
export function CampaignAttribution({ campaignId }: { campaignId: string }) {
  const { t, locale } = campaignText.useTexts();
  const loaded = useLoaded(campaignId, () => campaignService.getBusinessAttributionSummary(campaignId));
  // Loading and failing both show nothing, so the rest of the report stands without this section.
  if (loaded.state !== 'there') return null;
  const { touchCount, conversionCount, trustLevel } = loaded.data;
  // A null count weighs the same as 0, as in the rows below. UNATTRIBUTED with 0 and null gives
  // the hint, but a single touch is enough for the table.
  const isEmpty = trustLevel === 'UNATTRIBUTED' && !touchCount && !conversionCount;
  return (
    <section aria-label={t('attribution')}>
      <GroupHeading>{t('attribution')}</GroupHeading>
      {isEmpty ? (
        <p className="business-campaign-hint">{t('attribution.none')}</p>
      ) : (
        <KeyValue
          rows={[
            { label: t('attribution.touches'), value: writeNumber(touchCount ?? 0, locale) },
            { label: t('attribution.conversions'), value: writeNumber(conversionCount ?? 0, locale) },
            { label: t('attribution.trust'), value: t(`attribution.${trustLevel}`) },
          ]}
        />
      )}
    </section>
  );
}
