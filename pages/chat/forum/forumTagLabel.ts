import type { UiLanguageCode } from '#contract/languages.ts';
import { isMessageKey } from '#i18n/locales/messages.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';

/** A tag that a newer version has brought keeps the name it is stored under. */
export function forumTagLabel(tag: string, locale: UiLanguageCode): string {
  const key = `forumTag.${tag}`;
  return isMessageKey('messaging', key) ? createTranslator('messaging', locale)(key) : tag;
}
