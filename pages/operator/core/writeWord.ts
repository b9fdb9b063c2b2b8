import type { UiLanguageCode } from '#contract/languages.ts';
import { isMessageKey } from '#i18n/locales/messages.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import { writeKey } from './writeKey.ts';

/** A name for machines in the reader's language, or as `writeKey` has it where nobody here knows a word for it. */
export function writeWord(key: string, locale: UiLanguageCode): string {
  const plain = writeKey(key);
  const name = `word.${plain.toLowerCase().replaceAll(' ', '_')}`;
  return isMessageKey('operations', name) ? createTranslator('operations', locale)(name) : plain;
}
