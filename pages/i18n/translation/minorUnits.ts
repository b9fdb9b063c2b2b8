import type { UiLanguageCode } from '#contract/languages.ts';
import { getUiLanguageTag } from '../languages/uiLanguages.ts';

/** How many digits follow the point. Undefined for what is no currency. */
const currencyMinorDigits = (currency: string): number | undefined =>
  /^[A-Z]{3}$/.test(currency)
    ? new Intl.NumberFormat('en', { style: 'currency', currency }).resolvedOptions().maximumFractionDigits
    : undefined;

const thousands = /^[1-9]\d{0,2}([.,\s’'])\d{3}(?:\1\d{3})*(?=$|[.,]\d*$)/u;

/**
 * Takes the marks between thousands out of a number. "1.450" is a thousand and more only for those whose language writes
 * it so. With a fraction behind it, nobody can mean anything else.
 */
function joinThousands(text: string, locale: UiLanguageCode): string {
  const [whole = '', mark = ''] = thousands.exec(text) ?? [];
  const rest = text.slice(whole.length);
  const group = new Intl.NumberFormat(getUiLanguageTag(locale)).formatToParts(1_000_000).find(isGroup)?.value;
  const isMeant = rest
    ? !rest.startsWith(mark)
    : whole.split(mark).length > 2 || mark === group || !'.,'.includes(mark);
  return whole && isMeant ? whole.replaceAll(mark, '') + rest : text;
}
const isGroup = ({ type }: Intl.NumberFormatPart) => type === 'group';

/** What somebody has typed, in the currency's smallest unit. Not a number for everything that is no price. */
export function parseMinorUnits(text: string, currency: string, locale: UiLanguageCode): number {
  const written = joinThousands(text.trim(), locale);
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
