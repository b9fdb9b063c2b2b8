import { isOneOf } from '#contract/exchanges/reader.ts';
import { SUPPORTED_UI_LANGUAGES, type UiLanguageCode } from '#contract/languages.ts';

export interface UiLanguage {
  readonly code: UiLanguageCode;
  readonly englishLabel: string;
  readonly nativeLabel: string;
  readonly bcp47: string;
  readonly direction: 'ltr' | 'rtl';
}

const language = (
  code: UiLanguageCode,
  englishLabel: string,
  nativeLabel: string,
  bcp47: string = code,
): UiLanguage => ({ code, englishLabel, nativeLabel, bcp47, direction: 'ltr' });

const languages: Record<UiLanguageCode, UiLanguage> = {
  en: language('en', 'English', 'English'),
  tr: language('tr', 'Turkish', 'Türkçe'),
  de: language('de', 'German', 'Deutsch'),
  fr: language('fr', 'French', 'Français'),
  es: language('es', 'Spanish', 'Español'),
  it: language('it', 'Italian', 'Italiano'),
  // Plain "pt" would mean Brazilian plurals and dates; the texts are European.
  pt: language('pt', 'Portuguese', 'Português', 'pt-PT'),
  nl: language('nl', 'Dutch', 'Nederlands'),
  pl: language('pl', 'Polish', 'Polski'),
  ru: language('ru', 'Russian', 'Русский'),
};

export const isSupportedUiLanguage = isOneOf(...SUPPORTED_UI_LANGUAGES);

/** One of the ten codes for any value: "DE" and "de-AT" give "de", whatever is not supported gives "en". */
export function normalizeUiLanguage(value: unknown): UiLanguageCode {
  const code = typeof value === 'string' ? value.trim().split(/[-_]/)[0]?.toLowerCase() : undefined;
  return isSupportedUiLanguage(code) ? code : 'en';
}

export const resolveSystemUiLanguage = (systemTag: string | null | undefined): UiLanguageCode =>
  normalizeUiLanguage(systemTag);

export const getUiLanguage = (code: UiLanguageCode): UiLanguage => languages[code];

export const listUiLanguages = (): readonly UiLanguage[] => SUPPORTED_UI_LANGUAGES.map(getUiLanguage);

/** The tag for everything that the platform formats: plurals, numbers, dates, lists. */
export const getUiLanguageTag = (code: UiLanguageCode): string => languages[code].bcp47;

export const isRightToLeftLanguage = (code: UiLanguageCode): boolean => languages[code].direction === 'rtl';
