import type { ServiceResult } from '#core/values/serviceResult.ts';
import { currentTimeZone } from '#core/values/zonedTime.ts';
import { joinLabel } from '#i18n/translation/joinLabel.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { DateTimeField } from '#ui/fields/DateTimeField.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { NumberInput } from '#ui/fields/NumberInput.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { LimitedText } from '../../deciding/LimitedText.tsx';
import { currencies, type OfferTerms, units } from '../../programRecords.ts';
import { EffectNote } from '../EffectNote.tsx';
import { findWrongDates, longestTerms, type OfferDraft, offerContentFromForm } from './offerDraft.ts';
import './OfferDialog.css';

interface OfferDialogProps {
  description: string;
  topic: string;
  draft: OfferDraft;
  onChange: (draft: OfferDraft) => void;
  onSend: (offer: OfferTerms) => Promise<ServiceResult | undefined>;
  onDone: () => void;
  onClose: () => void;
}

/** What Corvela offers. It stays written when the dialog is closed. */
export function OfferDialog({ draft, onChange, onSend, ...dialog }: OfferDialogProps) {
  const { t, locale } = useTranslation('programs');
  // Named with the dates, since the applicant may live by another clock.
  const timeZone = currentTimeZone();
  const offer = offerContentFromForm(draft);
  const change = (changes: Partial<OfferDraft>) => onChange({ ...draft, ...changes });
  const wrong = findWrongDates(draft);
  const date = (name: 'startAt' | 'endAt' | 'validUntil', error?: string | false) => (
    <Field
      label={t(`terms.${name}`)}
      hint={name === 'startAt' && joinLabel(t('terms.zone'), timeZone, locale)}
      error={error || undefined}
      required
    >
      <DateTimeField value={draft[name]} timeZone={timeZone} onChange={value => change({ [name]: value })} />
    </Field>
  );
  return (
    <FormDialog
      {...dialog}
      title={t('offer.counter')}
      verb={t('writer.record')}
      isComplete={offer !== undefined}
      onSubmit={async () => offer && onSend(offer)}
    >
      <div className="operator-offer-fields">
        <Field label={t('terms.amount')} required>
          <NumberInput
            min={0}
            step="any"
            format={{ minimumFractionDigits: 2, maximumFractionDigits: 2 }}
            value={draft.amount}
            onChange={amount => change({ amount })}
          />
        </Field>
        <Field label={t('terms.currency')} required>
          <Select
            options={currencies.map(value => ({ value, label: value }))}
            value={draft.currency}
            onChange={currency => change({ currency })}
          />
        </Field>
        <Field label={t('terms.quantity')} required>
          <NumberInput
            min={1}
            format={{ maximumFractionDigits: 0 }}
            value={draft.quantity}
            onChange={quantity => change({ quantity })}
          />
        </Field>
        <Field label={t('terms.unit')} required>
          <Select
            options={units.map(value => ({ value, label: t(`unit.${value}`) }))}
            value={draft.unit}
            onChange={unit => change({ unit })}
          />
        </Field>
      </div>
      <LimitedText
        label={t('terms.scope')}
        required
        rows={3}
        limit={longestTerms}
        value={draft.scope}
        onChange={scope => change({ scope })}
      />
      <LimitedText
        label={t('terms.pricing')}
        required
        rows={2}
        limit={longestTerms}
        value={draft.pricing}
        onChange={pricing => change({ pricing })}
      />
      {date('startAt')}
      {date('endAt', wrong.endAt && t('offer.endsTooSoon'))}
      {date('validUntil', wrong.validUntil && t('offer.hasExpired'))}
      <EffectNote />
    </FormDialog>
  );
}
