import type { Translator } from '#i18n/locales/messages.ts';

/** What the composer writes for files that come without words. It stays the same in all languages. */
export const wordsForFiles = /^Shared \d+ media attachments?\.$/;

/** Messages without words hold an English sentence, whatever language people read. */
export function nameFiles(t: Translator<'messaging'>, text: string): string {
  if (wordsForFiles.test(text)) return t('redesign.photo');
  return text.toLowerCase() === 'voice message' ? t('redesign.voice') : text;
}
