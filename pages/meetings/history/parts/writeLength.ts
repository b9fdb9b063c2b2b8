import type { UiLanguageCode } from '#contract/languages.ts';
import { writeUnit } from '#i18n/languages/writeUnit.ts';

/** "59s", "1m", "61m 1s" in English. Where shortest means "61min", a form with a blank is easier to read. */
export function writeLength(length: number, locale: UiLanguageCode): string {
  const unitDisplay = locale === 'en' ? 'narrow' : 'short';
  const write = (count: number, unit: 'second' | 'minute') => writeUnit(count, unit, locale, unitDisplay);
  const [minutes, seconds] = [Math.floor(length / 60), Math.floor(length % 60)];
  if (!minutes) return write(seconds, 'second');
  return [write(minutes, 'minute'), seconds > 0 && write(seconds, 'second')].filter(Boolean).join(' ');
}
