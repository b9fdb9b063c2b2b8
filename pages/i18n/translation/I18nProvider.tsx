import { createContext, type ReactNode, useEffect, useMemo } from 'react';
import { getUiLanguageTag, isRightToLeftLanguage, type UiLanguageCode } from '../languages/uiLanguages.ts';
import { ensureLocaleResources, isLocaleResourcesLoaded } from '../locales/localeResources.ts';
import { useLocaleResourceVersion } from './useLocaleResourceVersion.ts';

interface Localization {
  readonly locale: UiLanguageCode;
  /** Changes when the texts of `locale` arrive. */
  readonly resourceVersion: number;
}

export const I18nContext = createContext<Localization | undefined>(undefined);

export function I18nProvider({ locale, children }: { locale: UiLanguageCode; children: ReactNode }) {
  const resourceVersion = useLocaleResourceVersion(locale);
  const localization = useMemo(() => ({ locale, resourceVersion }), [locale, resourceVersion]);

  useEffect(() => {
    const loadMissingTexts = () => {
      if (!isLocaleResourcesLoaded(locale)) void ensureLocaleResources(locale);
    };
    loadMissingTexts();
    window.addEventListener('online', loadMissingTexts);
    window.addEventListener('focus', loadMissingTexts);
    return () => {
      window.removeEventListener('online', loadMissingTexts);
      window.removeEventListener('focus', loadMissingTexts);
    };
  }, [locale]);

  useEffect(() => {
    document.documentElement.lang = getUiLanguageTag(locale);
    document.documentElement.dir = isRightToLeftLanguage(locale) ? 'rtl' : 'ltr';
  }, [locale]);

  return <I18nContext value={localization}>{children}</I18nContext>;
}
