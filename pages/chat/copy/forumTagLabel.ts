import { createCopyTable } from '#i18n/copy/copyTable.ts';
import type { UiLanguageCode } from '#i18n/languages/uiLanguages.ts';
import { forumTagTexts } from './texts/forumTagTexts.ts';

const copy = createCopyTable(forumTagTexts);

/** A tag that a newer version has brought keeps the name it is stored under. */
export const forumTagLabel = (tag: string, locale: UiLanguageCode): string =>
  Object.hasOwn(forumTagTexts, tag) ? copy(locale)[tag as keyof typeof forumTagTexts] : tag;
