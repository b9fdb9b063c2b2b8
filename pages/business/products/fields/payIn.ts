import type { UiLanguageCode } from '#contract/languages.ts';
import { formatMinorUnits, parseMinorUnits } from '#i18n/translation/minorUnits.ts';
import type { Price } from '../productCore.ts';
import { type NumberForm, showNumber } from './NumberField.tsx';

/** What stands in the fields of a price. */
export interface PriceTexts {
  readonly amountMinor: string;
  readonly maximumAmountMinor: string;
}

export const amountForm = (currency: string, locale: UiLanguageCode): NumberForm => ({
  read: text => parseMinorUnits(text, currency, locale),
  write: value => formatMinorUnits(value, currency, locale),
});

/** The same price in another currency. Its texts stay and are read anew, so that nothing is ever rounded. */
export function payIn(price: Price, typed: PriceTexts, currency: string, locale: UiLanguageCode) {
  const form = amountForm(price.currency, locale);
  const texts: PriceTexts = {
    amountMinor: showNumber(typed.amountMinor, price.amountMinor, form),
    maximumAmountMinor: showNumber(typed.maximumAmountMinor, price.maximumAmountMinor, form),
  };
  const read = (name: keyof PriceTexts) =>
    price[name] === null ? null : parseMinorUnits(texts[name], currency, locale);
  const amounts = { amountMinor: read('amountMinor'), maximumAmountMinor: read('maximumAmountMinor') };
  return { texts, price: { ...price, ...amounts, currency } };
}
