import { readdir, rm, stat } from 'node:fs/promises';
import { join } from 'node:path';

const longestAge = 14 * 24 * 60 * 60 * 1000;
const sizeLimit = 64 * 1024 * 1024;

/** Removes old pictures, and the oldest others once there are too many. */
export async function cleanAvatarFolder(folder: string) {
  const files = await Promise.all(
    (await readdir(folder)).map(async name => {
      const path = join(folder, name);
      const { size, mtimeMs } = await stat(path);
      return { path, size, mtimeMs };
    }),
  );
  let total = 0;
  for (const { path, size, mtimeMs } of files.toSorted((a, b) => b.mtimeMs - a.mtimeMs)) {
    total += size;
    if (total > sizeLimit || Date.now() - mtimeMs > longestAge) await rm(path);
  }
}
