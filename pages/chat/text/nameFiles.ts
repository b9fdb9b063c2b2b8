import type { Translator } from '#i18n/locales/messages.ts';
import { readStickerId } from './readStickerId.ts';
import { wordsForProduct } from './wordsOf.ts';

/** What composers write for files that come without words. It stays the same in all languages. */
export const wordsForFiles = /^Shared (\d+ media attachments?\.|attachment)$/;

/** Whether it stands in place of what somebody has spoken. */
export const isForVoice = (text: string): boolean => text.toLowerCase() === 'voice message';

/** Whether nobody has written this: it stands in place of words. */
export const isForFiles = (text: string): boolean => wordsForFiles.test(text) || isForVoice(text);

/** Anything that comes with a message, by the first half of its MIME type. */
interface NamedFile {
  readonly type: string;
}

/** What all of them are; undefined when they differ, or nobody knows them. */
export function kindOfFiles(files: readonly NamedFile[] = []): 'image' | 'video' | 'file' | undefined {
  const [kind, ...others] = new Set(files.map(({ type }) => (type === 'image' || type === 'video' ? type : 'file')));
  return others.length ? undefined : kind;
}

const names = { image: 'redesign.photo', video: 'message.video', file: 'group.attachment' } as const;

/** In notices of a group. */
const nameBefore =
  /^.{1,80}: (?=(Shared \d+ media attachments?\.|Shared attachment|Voice message|\[sticker:[a-z\d-]+\])$)/;

/** Messages without words hold an English sentence or a sticker's code, whatever language people read. */
export function nameFiles(t: Translator<'messaging'>, text: string, files?: readonly NamedFile[]): string {
  const [author = ''] = nameBefore.exec(text) ?? [];
  const words = text.slice(author.length);
  const kind = kindOfFiles(files);
  if (wordsForFiles.test(words)) return author + t(kind ? names[kind] : 'message.photoOrVideo');
  if (readStickerId(words)) return author + t('stickerPicker.message');
  if (words === wordsForProduct) return t('message.product');
  return isForVoice(words) ? author + t('redesign.voice') : text;
}
