import { SUPPORTED_UI_LANGUAGES, type UiLanguageCode } from '#i18n/languages/uiLanguages.ts';

/** What a broadcaster agrees to when their voice is dubbed. A new wording needs a new version, and asks them again. */
export const LIVE_DUB_CONSENT_VERSION = '2026-11-15';

/** The languages in which somebody can be heard who speaks this one. */
export const listDubTargets = (spoken: UiLanguageCode): readonly UiLanguageCode[] =>
  SUPPORTED_UI_LANGUAGES.filter(language => language !== spoken);
