import { createCopyTable } from '#i18n/copy/copyTable.ts';
import { contentTexts } from './texts/translatedContentTexts.ts';
import { settingsTexts } from './texts/translationSettingsTexts.ts';

const texts = { ...settingsTexts, ...contentTexts };
const copy = createCopyTable(texts);

/** The texts of translated messages and posts, and of the settings for them. */
export const translationCopy = (key: keyof typeof texts, language: unknown): string => copy(language)[key];
