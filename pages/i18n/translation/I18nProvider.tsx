import { createContext, type ReactNode, useEffect, useMemo } from 'react';
import type { UiLanguageCode } from '#contract/languages.ts';
import { UiSurroundingsContext } from '#ui/surroundings/uiSurroundings.ts';
import { getUiLanguageTag, isRightToLeftLanguage } from '../languages/uiLanguages.ts';
import { ensureLocaleResources, isLocaleResourcesLoaded } from '../locales/localeResources.ts';
import { createTranslator } from './createTranslator.ts';
import { uiTexts } from './uiTexts.ts';
import { useLocaleResourceVersion } from './useLocaleResourceVersion.ts';

interface Localization {
  readonly locale: UiLanguageCode;
  /** Changes when the texts of `locale` arrive. */
  readonly resourceVersion: number;
  /** Changes with how times are written, so that whoever shows one draws anew. */
  readonly clock: string | undefined;
}

interface I18nProviderProps {
  locale: UiLanguageCode;
  clock?: string;
  /** By which widgets write times and numbers; that of the language without it. Asked late: the first answer takes long. */
  readTag?: () => string;
  children: ReactNode;
}

export const I18nContext = createContext<Localization | undefined>(undefined);

export function I18nProvider({ locale, clock, readTag, children }: I18nProviderProps) {
  const resourceVersion = useLocaleResourceVersion(locale);
  const localization = useMemo(() => ({ locale, resourceVersion, clock }), [locale, resourceVersion, clock]);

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

  const surroundings = useMemo(
    () => ({
      get locale() {
        return readTag?.() ?? getUiLanguageTag(localization.locale);
      },
      texts: uiTexts(createTranslator('common', localization.locale)),
    }),
    [localization, readTag],
  );

  return (
    <I18nContext value={localization}>
      <UiSurroundingsContext value={surroundings}>{children}</UiSurroundingsContext>
    </I18nContext>
  );
}
