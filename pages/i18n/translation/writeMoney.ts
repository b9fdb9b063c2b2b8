import type { UiLanguageCode } from '#contract/languages.ts';
import { getNumberFormat } from '../languages/getNumberFormat.ts';

export interface Money {
  readonly currency: string;
  /** In the smallest unit of the currency. */
  readonly minor: number;
}

/** With the code of the currency, where amounts of several stand side by side. `createMoneyFormat` writes its sign. */
export function writeMoney({ currency, minor }: Money, locale: UiLanguageCode): string {
  const format = getNumberFormat(locale, { style: 'currency', currency, currencyDisplay: 'code' });
  return format.format(minor / 10 ** (format.resolvedOptions().maximumFractionDigits ?? 2));
}
