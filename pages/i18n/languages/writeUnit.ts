import type { UiLanguageCode } from '#contract/languages.ts';
import { getNumberFormat } from './getNumberFormat.ts';

/** What is measured, with a unit that the platform knows: "5 min", "5 minutes" or "5m". */
export const writeUnit = (
  value: number,
  unit: string,
  locale: UiLanguageCode,
  unitDisplay: 'short' | 'long' | 'narrow' = 'short',
): string => getNumberFormat(locale, { style: 'unit', unit, unitDisplay }).format(value);
