import { useEffect, useMemo, useState } from 'react';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { useLocale } from '#i18n/translation/useTranslation.ts';
import { getRegistrationCountryName } from '../../registration/registrationCountry.ts';
import { listRegistrationCountries, type RegistrationCountry } from '../../registration/registrationGateway.ts';

export interface NamedCountry extends RegistrationCountry {
  readonly name: string;
}

/** The countries by their names in the reader's language. Null while they load. */
export function useRegistrationCountries() {
  const locale = useLocale();
  const [countries, setCountries] = useState<readonly RegistrationCountry[] | null>(null);
  const [attempt, setAttempt] = useState(0);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt loads again
  useEffect(() => {
    let isCurrent = true;
    listRegistrationCountries().then(
      loaded => isCurrent && setCountries(loaded),
      () => isCurrent && setCountries([]),
    );
    return () => {
      isCurrent = false;
    };
  }, [attempt]);

  const named = useMemo(() => {
    const { compare } = new Intl.Collator(getUiLanguageTag(locale));
    return countries
      ?.flatMap((country): NamedCountry[] => {
        const name = getRegistrationCountryName(country.code, locale);
        return name ? [{ ...country, name }] : [];
      })
      .sort((a, b) => compare(a.name, b.name));
  }, [countries, locale]);

  return {
    countries: named ?? [],
    status: named === undefined ? 'loading' : named.length ? 'ready' : 'failed',
    retry() {
      setCountries(null);
      setAttempt(attempt + 1);
    },
  } as const;
}
