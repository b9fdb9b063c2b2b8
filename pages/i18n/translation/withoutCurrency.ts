import { SUPPORTED_UI_LANGUAGES } from '#contract/languages.ts';
import { getUiLanguageTag } from '../languages/uiLanguages.ts';

/** What people write of a currency, though no list of signs has it. */
const spoken: Readonly<Record<string, string>> = { TRY: 'TL' };

/**
 * What somebody has typed of an amount without its currency: "38" of "€38", "38 €" or "38 EUR". The sign of another
 * currency stays, so that nobody takes the rest for an amount.
 */
export function withoutCurrency(text: string, currency: string): string {
  const typed = text.trim();
  if (/^[\d\s.,’']*$/.test(typed) || !/^[A-Z]{3}$/.test(currency)) return typed;
  const written = typed.toUpperCase();
  const signs = listSigns(currency).map(sign => sign.toUpperCase());
  const before = signs.find(sign => written.startsWith(sign));
  if (before) return typed.slice(before.length).trim();
  const after = signs.find(sign => written.endsWith(sign));
  return after ? typed.slice(0, -after.length).trim() : typed;
}

/** The longest first, as "$" also ends "US$". */
function listSigns(currency: string): string[] {
  const signs = SUPPORTED_UI_LANGUAGES.flatMap(language =>
    (['symbol', 'narrowSymbol'] as const).map(currencyDisplay => {
      const format = new Intl.NumberFormat(getUiLanguageTag(language), {
        style: 'currency',
        currency,
        currencyDisplay,
      });
      return format.formatToParts(0).find(({ type }) => type === 'currency')?.value;
    }),
  );
  const known = [currency, spoken[currency], ...signs].filter(sign => sign !== undefined);
  return [...new Set(known)].sort((one, other) => other.length - one.length);
}
