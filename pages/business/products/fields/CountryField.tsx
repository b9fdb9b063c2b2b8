import { Combobox } from '#ui/fields/Combobox.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { listCountries } from '../listCountries.ts';
import { productText } from '../productText.ts';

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
