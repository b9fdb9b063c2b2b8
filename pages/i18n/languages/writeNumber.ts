import type { UiLanguageCode } from '#contract/languages.ts';
import { getNumberFormat } from './getNumberFormat.ts';

/** A number with the language's own signs: "12,345" or "12 345". */
export const writeNumber = (value: number | bigint, locale: UiLanguageCode, maximumFractionDigits = 3): string =>
  getNumberFormat(locale, { maximumFractionDigits }).format(value);

/** How much is written in a field, beside what may be: "12 / 1,000". */
export const writeUsed = (length: number, longest: number, locale: UiLanguageCode): string =>
  `${writeNumber(length, locale)} / ${writeNumber(longest, locale)}`;
