import { lstatSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { isRecord, isText } from '../contract/exchanges/reader.ts';

const longestFile = 2048;

/** Reads where an installed application finds its backend. Nothing unless the file is exactly as the build writes it. */
export function loadEdgeApiOrigin(applicationFolder: string): string | undefined {
  const file = join(applicationFolder, 'dist/zuvan-api-origin.json');
  try {
    const found = lstatSync(file);
    if (!found.isFile() || found.size > longestFile) return undefined;
    const content: unknown = JSON.parse(readFileSync(file, 'utf8'));
    if (!isRecord(content) || Object.keys(content).join() !== 'origin') return undefined;
    return isBackendOrigin(content.origin) ? content.origin : undefined;
  } catch {
    return undefined;
  }
}

export const isBackendOrigin = (value: unknown): value is string =>
  isText(value, 2048) && value.startsWith('https://') && URL.parse(value)?.origin === value;
