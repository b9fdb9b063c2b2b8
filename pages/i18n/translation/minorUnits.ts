import type { UiLanguageCode } from '#contract/languages.ts';
import { getUiLanguageTag } from '../languages/uiLanguages.ts';
import { joinThousands } from './parseNumber.ts';
import { storedDecimals } from './storedDecimals.ts';
import { withoutCurrency } from './withoutCurrency.ts';

/** How many digits follow the point. Undefined for what is no currency. */
const currencyMinorDigits = (currency: string): number | undefined =>
  /^[A-Z]{3}$/.test(currency)
    ? new Intl.NumberFormat('en', { style: 'currency', currency, ...storedDecimals(currency) }).resolvedOptions()
        .maximumFractionDigits
    : undefined;

/** What somebody has typed, in the currency's smallest unit. Not a number for everything that is no price. */
export function parseMinorUnits(text: string, currency: string, locale: UiLanguageCode): number {
  const written = joinThousands(withoutCurrency(text, currency), locale);
  const [, whole = '', fraction = ''] = /^(\d{1,16})(?:[.,](\d+))?$/.exec(written) ?? [];
  const digits = currencyMinorDigits(currency);
  if (!whole || digits === undefined || fraction.length > digits) return Number.NaN;
  const amount = Number(whole + fraction.padEnd(digits, '0'));
  return Number.isSafeInteger(amount) ? amount : Number.NaN;
}

/** A price as people type it, without its currency. */
export function formatMinorUnits(amount: number | null, currency: string, locale: UiLanguageCode): string {
  const digits = currencyMinorDigits(currency);
  if (amount === null || Number.isNaN(amount) || digits === undefined) return '';
  const format = { minimumFractionDigits: digits, maximumFractionDigits: digits, useGrouping: false };
  return new Intl.NumberFormat(getUiLanguageTag(locale), format).format(amount / 10 ** digits);
}
