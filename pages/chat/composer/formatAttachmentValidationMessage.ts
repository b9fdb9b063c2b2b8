import type { Translator } from '#i18n/locales/messages.ts';
import type { FileRefusal } from '../files/fileService.ts';

/** Tells people why a file can't be attached, and what can. */
export function formatAttachmentValidationMessage(
  { code, formats, maximumBytes }: Pick<FileRefusal, 'formats' | 'maximumBytes'> & { readonly code: string },
  t: Translator<'messaging'>,
): string {
  if (formats && (code === 'UNSUPPORTED_MIME_TYPE' || code === 'UNSUPPORTED_EXTENSION')) {
    const rule = code === 'UNSUPPORTED_MIME_TYPE' ? 'format' : 'extension';
    return t(`attachment.validation.${rule}`, { formats: formats.join(', ') });
  }
  if (code === 'FILE_TOO_LARGE' && maximumBytes) {
    return t('attachment.validation.size', { maximum: maximumBytes / 1024 ** 2 });
  }
  return t('attachment.validation.invalid');
}
