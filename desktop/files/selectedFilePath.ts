import { posix, win32 } from 'node:path';
import { hasControlCharacter, isText } from '../contract/exchanges/reader.ts';
import { isReservedFilename } from '../contract/files/fileNames.ts';

/** Whether a path that a person chose in a dialog names an ordinary place, and no device or hidden stream. */
export function isSafeSelectedFilePath(value: unknown, platform: string = process.platform): value is string {
  if (!isText(value) || hasControlCharacter(value)) return false;
  if (platform !== 'win32') return posix.isAbsolute(value);
  if (/^[\\/]{2}[.?][\\/]/.test(value)) return false;
  const { root } = win32.parse(value);
  return (
    /^(?:[a-z]:[\\/]|[\\/]{2}[^:]+)$/i.test(root) &&
    !value.slice(root.length).includes(':') &&
    !isReservedFilename(win32.basename(value))
  );
}
