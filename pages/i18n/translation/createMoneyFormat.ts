import type { UiLanguageCode } from '#contract/languages.ts';
import { getUiLanguageTag } from '../languages/uiLanguages.ts';
import { storedDecimals } from './storedDecimals.ts';

/**
 * Takes amounts in the smallest unit of the currency, as the backend keeps them. Whole ones are written without zeros,
 * unless they belong to an agreement.
 */
export function createMoneyFormat(currency: string, locale: UiLanguageCode, isAgreed = false) {
  const money = new Intl.NumberFormat(getUiLanguageTag(locale), {
    style: 'currency',
    currency,
    ...storedDecimals(currency),
    trailingZeroDisplay: isAgreed ? 'auto' : 'stripIfInteger',
    // Nobody else has the sign of the lira, while many have a dollar.
    currencyDisplay: currency === 'TRY' ? 'narrowSymbol' : 'symbol',
  });
  const digits = money.resolvedOptions().maximumFractionDigits ?? 0;
  const unit = 10 ** digits;
  return {
    write: (amountMinor: number) => money.format(amountMinor / unit),
    /** For amounts that come as digits, as they may be larger than a number can say exactly. */
    writeDigits(amountMinor: string): string {
      const written = amountMinor.padStart(digits + 1, '0');
      const whole = written.slice(0, written.length - digits);
      return money.format(`${whole}.${written.slice(whole.length) || '0'}` as `${number}`);
    },
    writeRange: (least: number, most: number) => money.formatRange(least / unit, most / unit),
  };
}
