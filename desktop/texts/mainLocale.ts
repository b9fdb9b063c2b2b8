import type { UiLanguageCode } from '../contract/languages.ts';
import { type MainTextKey, mainTexts } from './mainTexts.ts';

const readLanguage = (value: unknown): UiLanguageCode =>
  typeof value === 'string' && Object.hasOwn(mainTexts, value) ? (value as UiLanguageCode) : 'en';

/** Until a page tells the person's language, the system's has to do. */
let current = readLanguage(new Intl.DateTimeFormat().resolvedOptions().locale.split('-')[0]);

export const translateMain = (key: MainTextKey, locale = current): string => mainTexts[locale][key];

export const getMainLocale = (): UiLanguageCode => current;

/** Answers the language that applies now: English for everything that isn't one of the ten. */
export function setMainLocale(value: unknown): UiLanguageCode {
  current = readLanguage(value);
  return current;
}
