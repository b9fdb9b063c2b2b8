import { use, useMemo } from 'react';
import type { UiLanguageCode } from '#contract/languages.ts';
import type { Namespace } from '../catalogues/english.ts';
import type { Translator } from '../locales/messages.ts';
import { createTranslator } from './createTranslator.ts';
import { I18nContext } from './I18nProvider.tsx';
import { useLocaleResourceVersion } from './useLocaleResourceVersion.ts';

interface Translation<N extends Namespace> {
  /** Stays the same function until the language or its texts change. */
  readonly t: Translator<N>;
  readonly locale: UiLanguageCode;
}

function useLocalization() {
  const localization = use(I18nContext);
  if (!localization) {
    throw new Error('useTranslation must be used within an I18nProvider (mount it near the App root).');
  }
  return localization;
}

export const useLocale = (): UiLanguageCode => useLocalization().locale;

export function useTranslation<N extends Namespace>(namespace: N): Translation<N> {
  const localization = useLocalization();
  return useMemo(
    () => ({ t: createTranslator(namespace, localization.locale), locale: localization.locale }),
    [namespace, localization],
  );
}

/** For components that may also stand outside the provider; there it starts no load. */
export function useTranslationWithFallbackLocale<N extends Namespace>(
  namespace: N,
  fallbackLocale: UiLanguageCode = 'en',
): Translation<N> {
  const locale = use(I18nContext)?.locale ?? fallbackLocale;
  const version = useLocaleResourceVersion(locale);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new `t` tells effects that depend on it of new texts
  return useMemo(() => ({ t: createTranslator(namespace, locale), locale }), [namespace, locale, version]);
}
