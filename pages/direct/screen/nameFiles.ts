import type { Translator } from '#i18n/locales/messages.ts';

/** Of messages without words the backend tells an English sentence. */
export function nameFiles(t: Translator<'messaging'>, text: string): string {
  if (/^Shared \d+ media attachments?\.$/.test(text)) return t('redesign.photo');
  return text.toLowerCase() === 'voice message' ? t('redesign.voice') : text;
}
