import { createTextGroup } from '#i18n/translation/createTextGroup.ts';

const texts = createTextGroup('messaging', 'translation');

/** The texts of translated messages and posts, and of the settings for them. */
export const translationCopy = (key: keyof ReturnType<typeof texts>, language: unknown): string => texts(language)[key];
