import type { UiLanguageCode } from '#contract/languages.ts';
import { getNumberFormat } from './getNumberFormat.ts';

/** A number as people type it, without signs between thousands: "12345,5". */
export const writePlainNumber = (value: number, locale: UiLanguageCode): string =>
  getNumberFormat(locale, { useGrouping: false, maximumFractionDigits: 20 }).format(value);
