import { lstat, open } from 'node:fs/promises';
import { basename, extname } from 'node:path';
import type { PickedImage } from '../contract/exchanges/fileExchanges.ts';
import { isSafeSelectedFilePath } from './selectedFilePath.ts';

const longestImage = 12 * 1024 * 1024;

export const imageMimeByExtension: Record<string, string> = {
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.jpeg': 'image/jpeg',
  '.jfif': 'image/jpeg',
  '.webp': 'image/webp',
  '.gif': 'image/gif',
  '.bmp': 'image/bmp',
  '.avif': 'image/avif',
  '.tif': 'image/tiff',
  '.tiff': 'image/tiff',
  '.svg': 'image/svg+xml',
  '.heic': 'image/heic',
  '.heif': 'image/heif',
};

/** Null for what is no picture, is empty or too large, or can't be read. */
export async function readSelectedImage(path: string): Promise<PickedImage | null> {
  const type = imageMimeByExtension[extname(path).toLowerCase()];
  if (!type || !isSafeSelectedFilePath(path)) return null;
  try {
    if (!(await lstat(path)).isFile()) return null;
    await using file = await open(path);
    const { size } = await file.stat();
    if (size < 1 || size > longestImage) return null;
    const bytes = await file.readFile();
    if (bytes.length !== size) return null;
    return { name: basename(path), type, size, dataUrl: `data:${type};base64,${bytes.toString('base64')}` };
  } catch {
    return null;
  }
}
