import { extname } from 'node:path';
import { forbiddenInFilename, isPlainFilename } from '../contract/files/fileNames.ts';

/** The name that a download may propose in the save dialog, or null when nothing usable is left of it. */
export function sanitizeDownloadFilename(name: string): string | null {
  if (!name || name.length > 1024) return null;
  const plain = name
    .normalize('NFC')
    .replace(forbiddenInFilename, '-')
    .replace(/^[ .]+|[ .]+$/g, '');
  const extension = extname(plain);
  const base = plain.slice(0, plain.length - extension.length).slice(0, Math.max(0, 120 - extension.length));
  const cleaned = base.trimEnd() + extension;
  return extension && isPlainFilename(cleaned) ? cleaned : null;
}
