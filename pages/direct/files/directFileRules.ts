import type { FileRules } from '#chat/composer/stagedFiles.ts';
import { fileService } from '#chat/files/fileService.ts';

/** Comes from this page's own recorder. */
export const isSound = (file: File) => file.type.startsWith('audio/');

const mostSoundBytes = 15 * 1024 ** 2;

/** What may be sent to one person: all that channels take, and what was spoken. */
export const directFileRules: FileRules = {
  ...fileService,
  validate(file) {
    if (!isSound(file)) return fileService.validate(file);
    if (file.size <= mostSoundBytes) return { ok: true };
    const reason = 'Audio is larger than the 15 MB limit.';
    return { ok: false, code: 'FILE_TOO_LARGE', reason, maximumBytes: mostSoundBytes };
  },
};
