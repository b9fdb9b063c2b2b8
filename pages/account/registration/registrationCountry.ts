import { getUiLanguageTag, normalizeUiLanguage } from '#i18n/languages/uiLanguages.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';

/** The country's name in a language, or nothing for a code that names none. */
export function getRegistrationCountryName(code: string, locale: string): string | undefined {
  if (!/^[A-Z]{2}$/.test(code)) return undefined;
  const names = new Intl.DisplayNames(getUiLanguageTag(normalizeUiLanguage(locale)), {
    type: 'region',
    fallback: 'none',
  });
  return names.of(code);
}

/** What a profile shows; null when there is no country to show. */
export function describeRegistrationCountry(
  code: string | null | undefined,
  locale: string,
): { label: string; country: string } | null {
  const country = code && getRegistrationCountryName(code, locale);
  return country
    ? { label: createTranslator('auth', normalizeUiLanguage(locale))('registrationCountry.label'), country }
    : null;
}

/** Reads what `get_profile_registration_country_v1` answered. */
export function parseRegistrationCountry(reply: unknown): string | null {
  const code = typeof reply === 'string' ? reply.trim().toUpperCase() : '';
  return /^[A-Z]{2}$/.test(code) ? code : null;
}
