/** The languages of the application. Whatever differs by language is a record by these codes, so the compiler asks for a new one. */
export const SUPPORTED_UI_LANGUAGES = ['en', 'tr', 'de', 'fr', 'es', 'it', 'pt', 'nl', 'pl', 'ru'] as const;

export type UiLanguageCode = (typeof SUPPORTED_UI_LANGUAGES)[number];
