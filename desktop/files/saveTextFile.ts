import { randomUUID } from 'node:crypto';
import { lstat, open, rename, rm } from 'node:fs/promises';

/** Creates a file or replaces one, never a folder or a link. When it fails, everything is as it was. */
export async function saveTextFile(path: string, content: string) {
  const found = await lstat(path).catch(() => null);
  if (found && !found.isFile()) throw new Error('Only a file can be replaced.');
  const written = found ? `${path}.${randomUUID()}.tmp` : path;
  const file = await open(written, 'wx', found?.mode);
  try {
    await file.writeFile(content);
    await file.sync();
    await file.close();
    if (found) await rename(written, path);
  } catch (error) {
    await file.close();
    await rm(written, { force: true });
    throw error;
  }
}
