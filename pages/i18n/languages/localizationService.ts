import type { UiLanguageCode } from '#contract/languages.ts';

let current: UiLanguageCode = 'en';

/** The interface language for code outside screens; screens read theirs from the provider. */
export const localizationService = {
  getLanguage: (): UiLanguageCode => current,
  setLanguage(code: UiLanguageCode): void {
    current = code;
  },
};
