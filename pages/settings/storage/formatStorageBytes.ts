import type { UiLanguageCode } from '#contract/languages.ts';
import { translateSettings } from '#core/settings/settingsI18n.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';

const units = ['B', 'KB', 'MB', 'GB'] as const;

export function formatStorageBytes(bytes: number, locale: UiLanguageCode): string {
  const known = Number.isFinite(bytes) && bytes > 0 ? bytes : 0;
  const unit = known && Math.min(Math.floor(Math.log2(known) / 10), units.length - 1);
  const digits = unit && 1;
  const size = new Intl.NumberFormat(getUiLanguageTag(locale), {
    minimumFractionDigits: digits,
    maximumFractionDigits: digits,
    useGrouping: false,
  }).format(known / 1024 ** unit);
  return translateSettings(`storage.size.${units[unit]!}`, locale, { size });
}
