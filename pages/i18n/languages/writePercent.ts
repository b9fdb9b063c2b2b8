import type { UiLanguageCode } from '#contract/languages.ts';
import { getNumberFormat } from './getNumberFormat.ts';

/** A part of 1, as the language writes it: "50%" or "%50", some with a blank. */
export const writePercent = (part: number, locale: UiLanguageCode, maximumFractionDigits = 0): string =>
  getNumberFormat(locale, { style: 'percent', maximumFractionDigits }).format(part);
