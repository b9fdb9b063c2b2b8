import type { UiLanguageCode } from '#contract/languages.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';

const write = (value: number, unit: 'hour' | 'minute', locale: UiLanguageCode): string =>
  new Intl.NumberFormat(getUiLanguageTag(locale), { style: 'unit', unit, unitDisplay: 'short' }).format(value);

/** "24 min", of one episode. Nothing that can be heard takes no time at all. */
export const writeMinutes = (seconds: number, locale: UiLanguageCode): string =>
  write(Math.max(1, Math.floor(seconds / 60)), 'minute', locale);

/** "12 hr 5 min", of many together. */
export function writeRuntime(seconds: number, locale: UiLanguageCode): string {
  const minutes = Math.floor(seconds / 60);
  const hours = Math.floor(minutes / 60);
  return `${hours ? `${write(hours, 'hour', locale)} ` : ''}${write(minutes % 60, 'minute', locale)}`;
}
