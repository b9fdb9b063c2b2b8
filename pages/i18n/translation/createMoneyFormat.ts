import type { UiLanguageCode } from '#contract/languages.ts';
import { getUiLanguageTag } from '../languages/uiLanguages.ts';

/** Takes amounts in the smallest unit of the currency, as the backend keeps them. */
export function createMoneyFormat(currency: string, locale: UiLanguageCode) {
  const money = new Intl.NumberFormat(getUiLanguageTag(locale), {
    style: 'currency',
    currency,
    trailingZeroDisplay: 'stripIfInteger',
    // Nobody else has the sign of the lira, while many have a dollar.
    currencyDisplay: currency === 'TRY' ? 'narrowSymbol' : 'symbol',
  });
  const unit = 10 ** (money.resolvedOptions().maximumFractionDigits ?? 0);
  return {
    write: (amountMinor: number) => money.format(amountMinor / unit),
    writeRange: (least: number, most: number) => money.formatRange(least / unit, most / unit),
  };
}
