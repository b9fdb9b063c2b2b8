import { SUPPORTED_UI_LANGUAGES, type UiLanguageCode } from '#contract/languages.ts';

/** What a broadcaster agrees to when their voice is dubbed. A new wording needs a new version, and asks them again. */
export const liveDubConsentVersion = '2026-11-15';

/** The languages in which somebody can be heard who speaks this one. */
export const listDubTargets = (spoken: UiLanguageCode): readonly UiLanguageCode[] =>
  SUPPORTED_UI_LANGUAGES.filter(language => language !== spoken);
