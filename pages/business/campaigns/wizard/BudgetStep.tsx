import { useState } from 'react';
import { formatMinorUnits, parseMinorUnits } from '#i18n/translation/minorUnits.ts';
import { ChoiceCards } from '#ui/choices/ChoiceCards.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { budgetModes, type Planning } from '../campaign.ts';
import { campaignText } from '../campaignText.ts';
import { DayField } from './DayField.tsx';
import type { StepProps } from './stepProps.ts';

export function BudgetStep({ draft, planning, onChange, errorOf }: StepProps & { planning: Planning }) {
  const { t, locale } = campaignText.useTexts();
  const { currency, startDateMin } = planning;
  /** Stays as it is typed, also while it is no amount yet. */
  const [amount, setAmount] = useState(() => formatMinorUnits(draft.budgetMinor, currency, locale));

  function type(next: string) {
    setAmount(next);
    // Whatever is no amount, and zero with it, hasn’t been said yet.
    onChange({ budgetMinor: parseMinorUnits(next, currency, locale) || null });
  }
  return (
    <>
      <ChoiceCards
        label={t('budget.mode')}
        value={draft.budgetMode}
        options={budgetModes.map(value => ({ value, label: t(`budget.${value}`), hint: t(`budgetHint.${value}`) }))}
        onChange={budgetMode => onChange({ budgetMode })}
      />
      <Field label={t('budget.amount', { currency })} hint={t('budget.free')} error={errorOf('budget')} required>
        <TextInput inputMode="decimal" autoComplete="off" maxLength={18} value={amount} onChange={type} />
      </Field>
      <div className="business-campaign-days">
        <Field label={t('budget.start')} error={errorOf('dates')}>
          <DayField
            value={draft.startDate}
            min={startDateMin}
            onChange={startDate => onChange({ startDate, ...(draft.endDate < startDate && { endDate: startDate }) })}
          />
        </Field>
        <Field label={t('budget.end')} invalid={errorOf('dates') !== undefined}>
          <DayField value={draft.endDate} min={draft.startDate} onChange={endDate => onChange({ endDate })} />
        </Field>
      </div>
    </>
  );
}
