import { lstat, opendir } from 'node:fs/promises';
import { join } from 'node:path';
import { app } from 'electron';
import type { CacheUsage } from '../contract/exchanges/settingsExchanges.ts';

const deepestLevel = 8;

/** The person's own folder holds the cache and the logs as well. Never fails. */
export async function measureCacheUsage(): Promise<CacheUsage> {
  const userData = app.getPath('userData');
  const folders = [userData, join(userData, 'Cache'), join(userData, 'logs'), app.getPath('temp')];
  const [userDataBytes = 0, cacheBytes = 0, logsBytes = 0, tempBytes = 0] = await Promise.all(
    folders.map(folder => measureFolder(folder)),
  );
  return { userDataBytes, cacheBytes, logsBytes, tempBytes };
}

async function measureFolder(folder: string, level = 0): Promise<number> {
  let bytes = 0;
  try {
    for await (const entry of await opendir(folder)) {
      const path = join(folder, entry.name);
      if (entry.isFile()) bytes += (await lstat(path).catch(() => null))?.size ?? 0;
      else if (entry.isDirectory() && level < deepestLevel) bytes += await measureFolder(path, level + 1);
    }
  } catch {
    // What can't be listed, or vanishes meanwhile, doesn't count.
  }
  return bytes;
}
