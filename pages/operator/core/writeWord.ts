import type { UiLanguageCode } from '#contract/languages.ts';
import { isMessageKey } from '#i18n/locales/messages.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import { writeKey } from './writeKey.ts';

/** A name for machines in the reader's language, or `unknown` where nobody here knows a word for it. */
export function writeWord(key: string, locale: UiLanguageCode, unknown = writeKey(key)): string {
  const name = `word.${writeKey(key).toLowerCase().replaceAll(' ', '_')}`;
  return isMessageKey('operations', name) ? createTranslator('operations', locale)(name) : unknown;
}
