import type { UiLanguageCode } from '#contract/languages.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';

/** "24 min", "1 hr, 5 min". Nothing that can be heard takes no time at all. */
export function writeMinutes(seconds: number, locale: UiLanguageCode): string {
  const minutes = Math.max(1, Math.floor(seconds / 60));
  const write = (value: number, unit: 'hour' | 'minute') =>
    new Intl.NumberFormat(getUiLanguageTag(locale), { style: 'unit', unit, unitDisplay: 'short' }).format(value);
  const hours = Math.floor(minutes / 60);
  const rest = minutes % 60;
  return [hours && write(hours, 'hour'), (rest || !hours) && write(rest, 'minute')].filter(Boolean).join(' ');
}
