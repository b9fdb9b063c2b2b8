import type { Translator } from '#i18n/locales/messages.ts';

/** Messages without words hold an English sentence, whatever language people read. */
export function nameFiles(t: Translator<'messaging'>, text: string): string {
  if (/^Shared \d+ media attachments?\.$/.test(text)) return t('redesign.photo');
  return text.toLowerCase() === 'voice message' ? t('redesign.voice') : text;
}
