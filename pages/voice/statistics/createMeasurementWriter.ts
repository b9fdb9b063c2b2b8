import type { UiLanguageCode } from '#contract/languages.ts';
import { getNumberFormat } from '#i18n/languages/getNumberFormat.ts';

/** How the platform calls a unit. The others stand in every language as they are. */
const units = { '%': 'percent', ms: 'millisecond', kbps: undefined, FPS: undefined, Hz: undefined };

/** Writes what was measured, with one decimal at most, and `unknown` for what was not. */
export function createMeasurementWriter(locale: UiLanguageCode, unknown: string) {
  return (value: number | null | undefined, unit?: keyof typeof units): string => {
    if (typeof value !== 'number' || !Number.isFinite(value)) return unknown;
    const known = unit && units[unit];
    const written = getNumberFormat(locale, {
      maximumFractionDigits: 1,
      useGrouping: false,
      ...(known && { style: 'unit', unit: known }),
    }).format(value);
    return unit && !known ? `${written} ${unit}` : written;
  };
}
