import { readFileSync } from 'node:fs';

/** Null when there is no such file. Any other trouble fails. */
export function readPresentFile(path: string): Buffer | null {
  try {
    return readFileSync(path);
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === 'ENOENT') return null;
    throw error;
  }
}
