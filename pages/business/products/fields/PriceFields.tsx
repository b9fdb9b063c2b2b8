import { useState } from 'react';
import { Combobox } from '#ui/fields/Combobox.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { isAmountShown, type Price, priceModes } from '../productCore.ts';
import { productText } from '../productText.ts';
import { EditorSelectField } from './EditorSelectField.tsx';
import { listCurrencies } from './listCurrencies.ts';
import { TypedNumberField } from './NumberField.tsx';
import { amountForm, type PriceTexts, payIn } from './payIn.ts';

interface PriceFieldsProps {
  price: Price;
  /** Of the amount, where it isn't simply the price. */
  label?: string;
  onChange(price: Price): void;
}

/** How a price is told, and how high it is. */
export function PriceFields({ price, label, onChange }: PriceFieldsProps) {
  const { t, locale } = productText.useTexts();
  const { priceDisplayMode: mode, currency } = price;
  const [typed, setTyped] = useState<PriceTexts>({ amountMinor: '', maximumAmountMinor: '' });
  const form = amountForm(currency, locale);

  function tell(priceDisplayMode: Price['priceDisplayMode']) {
    // An amount that nobody saw isn't what is meant now.
    const shownAmount = isAmountShown(mode) && isAmountShown(priceDisplayMode) ? price.amountMinor : null;
    const amountMinor = priceDisplayMode === 'free' ? 0 : shownAmount;
    const maximumAmountMinor = priceDisplayMode === 'price_range' ? price.maximumAmountMinor : null;
    onChange({ ...price, priceDisplayMode, amountMinor, maximumAmountMinor });
  }
  function pay(next: string) {
    const { texts, price: paid } = payIn(price, typed, next, locale);
    setTyped(texts);
    onChange(paid);
  }
  const amount = (name: keyof PriceTexts, label: string) => (
    <TypedNumberField
      required
      label={label}
      value={price[name]}
      typed={typed[name]}
      fault={t('fault.amount', { currency })}
      onType={text => {
        setTyped(last => ({ ...last, [name]: text }));
        onChange({ ...price, [name]: form.read(text) });
      }}
      {...form}
    />
  );
  return (
    <div className="business-fields" data-prices>
      <EditorSelectField
        label={t('price.mode')}
        value={mode}
        onChange={tell}
        options={priceModes.map(value => ({ value, label: t(`price.${value}`) }))}
      />
      {isAmountShown(mode) && (
        <>
          {amount('amountMinor', label ?? t('price.amount'))}
          {mode === 'price_range' && amount('maximumAmountMinor', t('price.most'))}
          <Field label={t('price.currency')}>
            <Combobox always options={listCurrencies(locale)} value={currency} onChange={next => next && pay(next)} />
          </Field>
        </>
      )}
    </div>
  );
}
