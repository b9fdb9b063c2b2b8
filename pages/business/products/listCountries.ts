import { getRegistrationCountryName } from '#account/registration/registrationCountry.ts';
import type { UiLanguageCode } from '#contract/languages.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { listOnce } from './fields/listOnce.ts';

const letters = Array.from('ABCDEFGHIJKLMNOPQRSTUVWXYZ');
/** Unions of countries, and codes that stand for none. */
const others = /^(X[^K]|Q[M-Z]|ZZ|AA|EU|EZ|UN)$/;

/** All countries, from A to Z. */
export const listCountries = listOnce((locale: UiLanguageCode) => {
  const { compare } = new Intl.Collator(getUiLanguageTag(locale));
  return letters
    .flatMap(one => letters.map(other => one + other))
    .flatMap(value => {
      const label = others.test(value) ? undefined : getRegistrationCountryName(value, locale);
      return label ? [{ value, label }] : [];
    })
    .sort((one, other) => compare(one.label, other.label));
});
