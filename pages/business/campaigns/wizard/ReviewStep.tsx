import { createMoneyFormat } from '#i18n/translation/createMoneyFormat.ts';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { type AdCampaignDraft, countDays, type Planning } from '../campaign.ts';
import { campaignText, writeBudget, writeDays, writePlacements } from '../campaignText.ts';
import { describeAudience } from '../describeAudience.ts';
import { useAudienceEstimate } from './useAudienceEstimate.ts';

interface ReviewStepProps {
  organizationId: string;
  draft: AdCampaignDraft;
  planning: Planning;
}

/** All that is about to be handed in. */
export function ReviewStep({ organizationId, draft, planning }: ReviewStepProps) {
  const { t, locale } = campaignText.useTexts();
  const { budgetMinor, budgetMode, creative } = draft;
  const estimate = useAudienceEstimate(organizationId, draft.audience);
  const { write } = createMoneyFormat(planning.currency, locale);
  const whole = budgetMinor && budgetMinor * (budgetMode === 'daily' ? countDays(draft) : 1);
  return (
    <>
      <KeyValue
        rows={[
          { label: t('list.campaign'), value: draft.name },
          { label: t('objective'), value: t(`objective.${draft.objective}`) },
          { label: t('placement'), value: writePlacements(draft, locale) },
          { label: t('step.audience'), value: `${describeAudience(draft.audience, locale)} · 18+` },
          { label: t('audience.estimate'), value: estimate },
          { label: t('list.budget'), value: writeBudget(draft, planning.currency, locale) },
          ...(whole === null ? [] : [{ label: t('budget.whole'), value: t('budget.plusTax', { net: write(whole) }) }]),
          { label: t('list.days'), value: writeDays(draft, locale) },
          { label: t('creative.destination'), value: creative.destinationUrl || '—' },
        ]}
      />
      <Notice>{t('closed')}</Notice>
    </>
  );
}
