import type { UiLanguageCode } from '../contract/languages.ts';
import { type MainTextKey, mainTexts } from './mainTexts.ts';

/** Until a page tells the person's language. */
let current: UiLanguageCode = 'en';

const isLanguage = (value: unknown): value is UiLanguageCode =>
  typeof value === 'string' && Object.hasOwn(mainTexts, value);

export const translateMain = (key: MainTextKey, locale = current): string => mainTexts[locale][key];

export const getMainLocale = (): UiLanguageCode => current;

/** Answers the language that applies now: English for everything that isn't one of the ten. */
export function setMainLocale(value: unknown): UiLanguageCode {
  current = isLanguage(value) ? value : 'en';
  return current;
}
