import type { UiLanguageCode } from '#contract/languages.ts';
import { localPageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { isSupportedUiLanguage } from '#i18n/languages/uiLanguages.ts';
import { startupCatalogue } from '#i18n/locales/startupCatalogue.ts';

export type CopyingOutcome = 'startup.detailsCopied' | 'startup.copyFailed';

/** Reads the storage itself: the settings may be what failed. */
export function getStartupLanguage(): UiLanguageCode {
  const settings = localPageStorage.readJson('zuvan-settings');
  const appearance = isRecord(settings) ? settings.appearanceSettings : undefined;
  const chosen = isRecord(appearance) ? appearance.language : undefined;
  const language = chosen || navigator.language.slice(0, 2).toLowerCase();
  return isSupportedUiLanguage(language) ? language : 'en';
}

/** A text of the start-up failure screen. It needs neither settings nor loaded languages. */
export const startupText = (key: keyof ReturnType<typeof startupCatalogue>): string =>
  startupCatalogue(getStartupLanguage())[key];
