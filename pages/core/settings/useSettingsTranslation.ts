import { useEffect, useMemo } from 'react';
import type { UiLanguageCode } from '#contract/languages.ts';
import { settingsResources } from '#i18n/locales/settingsResources.ts';
import { useLocaleResourceVersion } from '#i18n/translation/useLocaleResourceVersion.ts';
import { useLocale } from '#i18n/translation/useTranslation.ts';
import { loadSettingsTexts, type SettingsTranslator, translateSettings } from './settingsI18n.ts';

/** The texts of the settings in a screen. The language's own ones load by themselves. */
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
