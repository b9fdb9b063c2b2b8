import { useEffect, useMemo } from 'react';
import type { UiLanguageCode } from '#contract/languages.ts';
import { localizationService } from '#i18n/languages/localizationService.ts';
import { settingsResources } from '#i18n/locales/settingsResources.ts';
import { useLocaleResourceVersion } from '#i18n/translation/useLocaleResourceVersion.ts';
import { useLocale } from '#i18n/translation/useTranslation.ts';
import { loadSettingsTexts, type SettingsTranslator, translateSettings } from './settingsI18n.ts';

// The screens that read them wait for the reader's language. One that is chosen later loads by itself.
await loadSettingsTexts(localizationService.getLanguage());

/** The texts of the settings in a screen. */
export function useSettingsTranslation(): { readonly t: SettingsTranslator; readonly locale: UiLanguageCode } {
  const locale = useLocale();
  const version = useLocaleResourceVersion(locale, settingsResources);

  useEffect(() => {
    void loadSettingsTexts(locale);
  }, [locale]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new `t` tells effects that depend on it of new texts
  return useMemo(
    () => ({ t: (key, ...values) => translateSettings(key, locale, ...values), locale }),
    [locale, version],
  );
}
