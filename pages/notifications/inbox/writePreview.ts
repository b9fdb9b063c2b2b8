import { nameFiles } from '#chat/text/nameFiles.ts';
import type { UiLanguageCode } from '#contract/languages.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';

/** What a message says in a notice. The link of an invitation says nothing there, and stands where the notice leads. */
export function writePreview(text: string, language: UiLanguageCode): string {
  const words = nameFiles(createTranslator('messaging', language), text);
  return words.replace(/:?\s*\bzuvan:\/\/\S*$/, '') || words;
}
