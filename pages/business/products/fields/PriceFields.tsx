import type { UiLanguageCode } from '#contract/languages.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { moveAmount, readAmount, writeAmount } from '#i18n/translation/minorUnits.ts';
import { Combobox } from '#ui/fields/Combobox.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { type Price, priceModes } from '../productCore.ts';
import { productText } from '../productText.ts';
import { ChoiceField } from './ChoiceField.tsx';
import { NumberField } from './NumberField.tsx';

interface PriceFieldsProps {
  price: Price;
  onChange(price: Price): void;
}

const isAmountShown = (mode: Price['priceDisplayMode']) =>
  ['fixed_price', 'starting_from', 'price_range'].includes(mode);

/** How a price is told, and how high it is. */
export function PriceFields({ price, onChange }: PriceFieldsProps) {
  const { t, locale } = productText.useTexts();
  const { priceDisplayMode: mode, currency } = price;

  function tell(priceDisplayMode: Price['priceDisplayMode']) {
    // An amount that nobody saw isn't what is meant now.
    const shownAmount = isAmountShown(mode) && isAmountShown(priceDisplayMode) ? price.amountMinor : null;
    const amountMinor = priceDisplayMode === 'free' ? 0 : shownAmount;
    const maximumAmountMinor = priceDisplayMode === 'price_range' ? price.maximumAmountMinor : null;
    onChange({ ...price, priceDisplayMode, amountMinor, maximumAmountMinor });
  }
  const pay = (next: string) =>
    onChange({
      ...price,
      currency: next,
      amountMinor: moveAmount(price.amountMinor, currency, next),
      maximumAmountMinor: moveAmount(price.maximumAmountMinor, currency, next),
    });
  const amount = (name: 'amountMinor' | 'maximumAmountMinor', label: string) => (
    <NumberField
      required
      label={label}
      value={price[name]}
      onChange={value => onChange({ ...price, [name]: value })}
      read={text => readAmount(text, currency)}
      write={value => writeAmount(value, currency, locale)}
    />
  );
  return (
    <div className="business-fields">
      <ChoiceField
        label={t('price.mode')}
        value={mode}
        onChange={tell}
        options={priceModes.map(value => ({ value, label: t(`price.${value}`) }))}
      />
      {isAmountShown(mode) && (
        <>
          {amount('amountMinor', t(mode === 'price_range' ? 'price.least' : 'price.amount'))}
          {mode === 'price_range' && amount('maximumAmountMinor', t('price.most'))}
          <Field label={t('price.currency')}>
            <Combobox options={listCurrencies(locale)} value={currency} onChange={next => next && pay(next)} />
          </Field>
        </>
      )}
    </div>
  );
}

function listCurrencies(locale: UiLanguageCode) {
  const names = new Intl.DisplayNames(getUiLanguageTag(locale), { type: 'currency' });
  return Intl.supportedValuesOf('currency').map(value => ({ value, label: `${value} · ${names.of(value)}` }));
}
