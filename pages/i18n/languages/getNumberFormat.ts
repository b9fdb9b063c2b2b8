import type { UiLanguageCode } from '#contract/languages.ts';
import { getUiLanguageTag } from './uiLanguages.ts';

const formats = new Map<string, Intl.NumberFormat>();

/**
 * For numbers that `writeNumber` and its neighbours don't write. Making a format takes longer than using it many times, so
 * each is kept.
 */
export function getNumberFormat(locale: UiLanguageCode, options: Intl.NumberFormatOptions = {}): Intl.NumberFormat {
  const key = locale + JSON.stringify(options);
  const format = formats.get(key) ?? new Intl.NumberFormat(getUiLanguageTag(locale), options);
  formats.set(key, format);
  return format;
}
