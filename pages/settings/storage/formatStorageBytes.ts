import type { UiLanguageCode } from '#contract/languages.ts';
import { translateSettings } from '#core/settings/settingsI18n.ts';
import { getNumberFormat } from '#i18n/languages/getNumberFormat.ts';

const units = ['B', 'KB', 'MB', 'GB'] as const;

function writeBytes(bytes: number, locale: UiLanguageCode, findDigits: (value: number) => number): string {
  const known = Number.isFinite(bytes) && bytes > 0 ? bytes : 0;
  const unit = known && Math.min(Math.floor(Math.log2(known) / 10), units.length - 1);
  const value = known / 1024 ** unit;
  const digits = unit && findDigits(value);
  const size = getNumberFormat(locale, {
    minimumFractionDigits: digits,
    maximumFractionDigits: digits,
    useGrouping: false,
  }).format(value);
  return translateSettings(`storage.size.${units[unit]!}`, locale, { size });
}

export const formatStorageBytes = (bytes: number, locale: UiLanguageCode): string => writeBytes(bytes, locale, () => 1);

/** For what the window itself keeps: finer where there is little, and not every system tells. */
export const formatCacheBytes = (bytes: number | null, locale: UiLanguageCode): string =>
  bytes === null
    ? translateSettings('storage.size.unknown', locale)
    : writeBytes(bytes, locale, value => (value < 10 ? 2 : 1));
