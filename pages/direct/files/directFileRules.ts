import type { FileRules } from '#chat/composer/stagedFiles.ts';
import { type FileService, fileService } from '#chat/files/fileService.ts';

const megabyte = 1024 ** 2;

interface Family {
  readonly word: string;
  readonly types: readonly string[];
  /** As people know them. */
  readonly formats: readonly string[];
  readonly extensions: readonly string[];
  readonly megabytes: number;
}

/** What others can hear and see. Films come as telephones make them. */
const families: Readonly<Partial<Record<string, Family>>> = {
  audio: {
    word: 'Audio',
    types: ['audio/webm', 'audio/ogg', 'audio/mpeg', 'audio/mp3', 'audio/mp4', 'audio/m4a', 'audio/x-m4a'],
    formats: ['WebM', 'OGG', 'MP3', 'M4A'],
    extensions: ['.webm', '.ogg', '.mp3', '.m4a'],
    megabytes: 15,
  },
  video: {
    word: 'Video',
    types: ['video/mp4', 'video/webm', 'video/quicktime'],
    formats: ['MP4', 'WebM', 'MOV'],
    extensions: ['.mp4', '.m4v', '.webm', '.mov'],
    megabytes: 25,
  },
};

const list = (words: readonly string[], last: 'and' | 'or') =>
  `${words.slice(0, -1).join(', ')}, ${last} ${words.at(-1)}`;

/** Recorders name their codec behind the type. */
const typeOf = ({ type }: File): string => type.split(';')[0]!.toLowerCase();
const familyOf = (file: File): Family | undefined => families[typeOf(file).split('/')[0]!];

function beginsAsItsType(type: string, beginning: string): boolean {
  if (type.endsWith('/webm')) return beginning.startsWith('\x1aE\xdf\xa3');
  if (type === 'audio/ogg') return beginning.startsWith('OggS');
  if (type === 'audio/mpeg' || type === 'audio/mp3') {
    return beginning.startsWith('ID3') || /^\xff[\xe0-\xff]/.test(beginning);
  }
  return beginning.length >= 12 && beginning.startsWith('ftyp', 4);
}

/** What may be sent to one person or a few: pictures as in channels, longer films, and what was spoken. */
export const directFileRules: FileRules & Pick<FileService, 'validateContent'> = {
  ...fileService,
  accept: ['image/png', 'image/jpeg', 'image/webp', 'image/gif', ...families.video!.types].join(),

  validate(file) {
    const family = familyOf(file);
    if (!family) return fileService.validate(file);
    const { word, types, formats, extensions, megabytes } = family;
    if (!types.includes(typeOf(file))) {
      const reason = `Only ${list(formats, 'and')} ${word.toLowerCase()} files are supported.`;
      return { ok: false, code: 'UNSUPPORTED_MIME_TYPE', reason, formats };
    }
    if (!extensions.some(extension => file.name.toLowerCase().endsWith(extension))) {
      const reason = `${word} file extension must be ${list(formats, 'or')}.`;
      return { ok: false, code: 'UNSUPPORTED_EXTENSION', reason, formats: extensions };
    }
    if (!file.size) return { ok: false, code: 'FILE_EMPTY', reason: 'This file is empty.' };
    if (file.size <= megabytes * megabyte) return { ok: true };
    const reason = `${word} is larger than the ${megabytes} MB limit.`;
    return { ok: false, code: 'FILE_TOO_LARGE', reason, maximumBytes: megabytes * megabyte };
  },

  async validateContent(file) {
    const family = familyOf(file);
    if (!family) return fileService.validateContent(file);
    const kind = family.word.toLowerCase();
    try {
      const bytes = new Uint8Array(await file.slice(0, 16).arrayBuffer());
      if (beginsAsItsType(typeOf(file), String.fromCharCode(...bytes))) return { ok: true };
      return { ok: false, reason: `The file contents do not match the selected ${kind} type.` };
    } catch {
      return { ok: false, reason: `Corvela could not verify this ${kind} safely.` };
    }
  },
};
