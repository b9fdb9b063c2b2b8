/*
 * Lets somebody choose the period and currency of their statement. The wish belongs to the parent:
 * each choice sends a whole new one through onChange, with the untouched parts copied over. Only
 * the chosen kind of period is kept here, since two dates alone don't tell whether they came from
 * a preset or were picked by hand.
 */
import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Segmented } from '#ui/choices/Segmented.tsx';
import { DateTimeField } from '#ui/fields/DateTimeField.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { Select } from '#ui/fields/Select.tsx';
import type { RevenueWish } from '../revenueStatement.ts';
import { beginOfDay, endOfDay, lastDays } from './revenuePeriods.ts';

const periods = ['30', '90', '365', 'own'] as const;
const currencies = ['TRY', 'EUR', 'USD'];
/**
 * Stands in for null in the list, where each option needs a text as its value.
 */
const all = 'all';

interface RevenueFilterProps {
  wish: RevenueWish;
  onChange(wish: RevenueWish): void;
}

/** Of which time somebody wants to read, and in which currency. */
export function RevenueFilter({ wish, onChange }: RevenueFilterProps) {
  const { t } = useTranslation('publisher');
  // Has to match the 30 days that the dialog begins with, or the marked choice and the lines shown
  // would differ.
  const [period, setPeriod] = useState<(typeof periods)[number]>('30');
  const { from, to, currency } = wish;
  function choose(next: typeof period) {
    setPeriod(next);
    // Whoever leaves one of the two days as it stands there means all of it.
    const own = { from: beginOfDay(from), to: endOfDay(to) };
    // Choosing '90' replaces both dates with the last 90 days up to now and leaves the currency.
    // Choosing 'own' keeps the dates shown and widens them to whole days.
    onChange({ ...wish, ...(next === 'own' ? own : lastDays(Number(next))) });
  }
  return (
    <div className="creator-revenue-filter">
      <Segmented
        label={t('revenue.period')}
        value={period}
        options={periods.map(value => ({
          value,
          label: value === 'own' ? t('revenue.ownPeriod') : t('revenue.days', { count: Number(value) }),
        }))}
        onChange={choose}
      />
      <Select
        aria-label={t('revenue.currency')}
        value={currency ?? all}
        options={[
          { value: all, label: t('revenue.allCurrencies') },
          ...currencies.map(value => ({ value, label: value })),
        ]}
        onChange={value => onChange({ ...wish, currency: value === all ? null : value })}
      />
      {period === 'own' && (
        <>
          <Field label={t('revenue.from')}>
            <DateTimeField isDay value={from} max={to} onChange={day => onChange({ ...wish, from: beginOfDay(day) })} />
          </Field>
          <Field label={t('revenue.to')}>
            <DateTimeField isDay value={to} min={from} onChange={day => onChange({ ...wish, to: endOfDay(day) })} />
          </Field>
        </>
      )}
    </div>
  );
}
