import { SUPPORTED_UI_LANGUAGES } from '#contract/languages.ts';
import { Field } from '#ui/fields/Field.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { audienceCountries } from '../campaign.ts';
import { campaignText } from '../campaignText.ts';
import { nameOf } from '../describeAudience.ts';
import type { StepProps } from './stepProps.ts';
import { useAudienceEstimate } from './useAudienceEstimate.ts';

interface AudienceStepProps extends Pick<StepProps, 'draft' | 'onChange'> {
  organizationId: string;
}

export function AudienceStep({ organizationId, draft: { audience }, onChange }: AudienceStepProps) {
  const { t, locale } = campaignText.useTexts();
  const estimate = useAudienceEstimate(organizationId, audience);
  const countries = [...new Set([...audienceCountries, ...(audience.country ? [audience.country] : [])])];
  const languages = [...new Set([...SUPPORTED_UI_LANGUAGES, ...(audience.language ? [audience.language] : [])])];
  return (
    <>
      <Field label={t('audience.country')}>
        <Select
          value={audience.country ?? 'any'}
          options={[
            { value: 'any', label: t('audience.everywhere') },
            ...countries.map(value => ({ value, label: nameOf('region', value, locale) })),
          ]}
          onChange={next => onChange({ audience: { ...audience, country: next === 'any' ? null : next } })}
        />
      </Field>
      <Field label={t('audience.language')}>
        <Select
          value={audience.language ?? 'any'}
          options={[
            { value: 'any', label: t('audience.languages') },
            ...languages.map(value => ({ value, label: nameOf('language', value, locale) })),
          ]}
          onChange={next => onChange({ audience: { ...audience, language: next === 'any' ? null : next } })}
        />
      </Field>
      <KeyValue rows={[{ label: t('audience.estimate'), value: estimate }]} />
      <p className="business-campaign-hint">{t('audience.policy')}</p>
    </>
  );
}
