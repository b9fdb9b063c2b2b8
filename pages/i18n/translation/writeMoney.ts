import type { UiLanguageCode } from '#contract/languages.ts';
import { getNumberFormat } from '../languages/getNumberFormat.ts';
import { storedDecimals } from './storedDecimals.ts';

export interface Money {
  readonly currency: string;
  /** In the smallest unit of the currency. */
  readonly minor: number;
}

/** With the code of the currency, where amounts of several stand side by side. `createMoneyFormat` writes its sign. */
export function writeMoney({ currency, minor }: Money, locale: UiLanguageCode): string {
  const options = { style: 'currency', currency, currencyDisplay: 'code', ...storedDecimals(currency) } as const;
  const format = getNumberFormat(locale, options);
  return format.format(minor / 10 ** (format.resolvedOptions().maximumFractionDigits ?? 2));
}
