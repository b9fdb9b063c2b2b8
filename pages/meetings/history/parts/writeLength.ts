import type { UiLanguageCode } from '#contract/languages.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';

/** "59s", "1m", "61m": nobody needs the seconds of an hour. */
export function writeLength(seconds: number, locale: UiLanguageCode): string {
  const unit = seconds < 60 ? 'second' : 'minute';
  const format = new Intl.NumberFormat(getUiLanguageTag(locale), { style: 'unit', unit, unitDisplay: 'short' });
  return format.format(seconds < 60 ? Math.floor(seconds) : Math.floor(seconds / 60));
}
