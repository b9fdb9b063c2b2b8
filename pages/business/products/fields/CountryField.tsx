import { getRegistrationCountryName } from '#account/registration/registrationCountry.ts';
import type { UiLanguageCode } from '#contract/languages.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { Combobox } from '#ui/fields/Combobox.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { productText } from '../productText.ts';
import { listOnce } from './listOnce.ts';

interface CountryFieldProps {
  value: string | null;
  onChange(value: string | null): void;
}

/** For which country something holds. Left empty, it holds for all. */
export function CountryField(given: CountryFieldProps) {
  const { t, locale } = productText.useTexts();
  return (
    <Field label={t('choice.country')}>
      <Combobox {...given} placeholder={t('choice.everywhere')} options={listCountries(locale)} />
    </Field>
  );
}

const letters = Array.from('ABCDEFGHIJKLMNOPQRSTUVWXYZ');
/** Unions of countries, and codes that stand for none. */
const others = /^(X[^K]|Q[M-Z]|ZZ|AA|EU|EZ|UN)$/;

const listCountries = listOnce((locale: UiLanguageCode) => {
  const { compare } = new Intl.Collator(getUiLanguageTag(locale));
  return letters
    .flatMap(one => letters.map(other => one + other))
    .flatMap(value => {
      const label = others.test(value) ? undefined : getRegistrationCountryName(value, locale);
      return label ? [{ value, label }] : [];
    })
    .sort((one, other) => compare(one.label, other.label));
});
