import type { UiLanguageCode } from '#contract/languages.ts';
import { getNumberFormat } from './getNumberFormat.ts';

/** Roughly how many, where there is little room: "12K". */
export const writeShortNumber = (value: number, locale: UiLanguageCode): string =>
  getNumberFormat(locale, { notation: 'compact' }).format(value);
