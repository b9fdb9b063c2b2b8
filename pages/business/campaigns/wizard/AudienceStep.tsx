import { uiLanguages } from '#contract/languages.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { Field } from '#ui/fields/Field.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { audienceCountries } from '../campaign.ts';
import { campaignService } from '../campaignService.ts';
import { campaignText } from '../campaignText.ts';
import { nameOf } from '../describeAudience.ts';
import type { StepProps } from './stepProps.ts';

interface AudienceStepProps extends Pick<StepProps, 'draft' | 'onChange'> {
  organizationId: string;
}

export function AudienceStep({ organizationId, draft: { audience }, onChange }: AudienceStepProps) {
  const { t, locale } = campaignText.useTexts();
  const estimate = useLoaded(JSON.stringify(audience), () => campaignService.estimate(organizationId, audience));

  function writeEstimate(): string {
    if (estimate.state === 'waiting') return '…';
    const { state, lower, upper } = estimate.state === 'there' ? estimate.data : {};
    if (state === 'below_threshold') return t('audience.few');
    const isRange = state === 'range' && lower && upper && lower >= 1_000 && upper >= lower;
    return isRange ? new Intl.NumberFormat(getUiLanguageTag(locale)).formatRange(lower, upper) : t('audience.unknown');
  }
  return (
    <>
      <Field label={t('audience.country')}>
        <Select
          value={audience.country ?? 'any'}
          options={[
            { value: 'any', label: t('audience.everywhere') },
            ...audienceCountries.map(value => ({ value, label: nameOf('region', value, locale) })),
          ]}
          onChange={next => onChange({ audience: { ...audience, country: next === 'any' ? null : next } })}
        />
      </Field>
      <Field label={t('audience.language')}>
        <Select
          value={audience.language ?? 'any'}
          options={[
            { value: 'any', label: t('audience.languages') },
            ...uiLanguages.map(value => ({ value, label: nameOf('language', value, locale) })),
          ]}
          onChange={next => onChange({ audience: { ...audience, language: next === 'any' ? null : next } })}
        />
      </Field>
      <KeyValue rows={[{ label: t('audience.estimate'), value: writeEstimate() }]} />
      <p className="business-campaign-hint">{t('audience.policy')}</p>
    </>
  );
}
