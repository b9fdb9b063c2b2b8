import type { UiLanguageCode } from '#contract/languages.ts';
import { isSupportedUiLanguage } from '#i18n/languages/uiLanguages.ts';

/** The language of the page for any tag. Plans are Turkish at heart, so whoever speaks another language reads that. */
export function resolveOpsLocale(tag: string | null | undefined): UiLanguageCode {
  const [code] = (tag ?? '').trim().toLowerCase().split(/[-_]/);
  return isSupportedUiLanguage(code) ? code : 'tr';
}
