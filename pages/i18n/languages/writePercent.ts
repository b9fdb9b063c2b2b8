import type { UiLanguageCode } from '#contract/languages.ts';
import { getUiLanguageTag } from './uiLanguages.ts';

/** A part of 1, as the language writes it: "50%" or "%50", some with a blank. */
export const writePercent = (part: number, locale: UiLanguageCode, maximumFractionDigits = 0): string =>
  new Intl.NumberFormat(getUiLanguageTag(locale), { style: 'percent', maximumFractionDigits }).format(part);
