import type { UiLanguageCode } from '../contract/languages.ts';
import { type MainTextKey, mainTexts } from './mainTexts.ts';

const readLanguage = (value: unknown): UiLanguageCode =>
  typeof value === 'string' && Object.hasOwn(mainTexts, value) ? (value as UiLanguageCode) : 'en';

let current: UiLanguageCode | undefined;

/** Until a page tells the person's language, the system's has to do. Asked late, as the first answer takes long. */
export function getMainLocale(): UiLanguageCode {
  current ??= readLanguage(new Intl.DateTimeFormat().resolvedOptions().locale.split('-')[0]);
  return current;
}

export const translateMain = (key: MainTextKey, locale = getMainLocale()): string => mainTexts[locale][key];

/** Answers the language that applies now: English for everything that isn't one of the ten. */
export function setMainLocale(value: unknown): UiLanguageCode {
  current = readLanguage(value);
  return current;
}
