import { lstat, opendir } from 'node:fs/promises';
import { join } from 'node:path';
import { app } from 'electron';
import type { CacheUsage } from '../contract/exchanges/settingsExchanges.ts';

const deepestLevel = 8;
/** Other programs may have left so much in the temporary folder that counting takes minutes. In milliseconds. */
const patience = 3_000;

/**
 * The person's own folder holds the cache and the logs as well. Of the temporary folder counts what could be counted
 * while people wait. Never fails.
 */
export async function measureCacheUsage(): Promise<CacheUsage> {
  const userData = app.getPath('userData');
  const [userDataBytes, cacheBytes, logsBytes, tempBytes] = await Promise.all([
    measureFolder(userData),
    measureFolder(join(userData, 'Cache')),
    measureFolder(join(userData, 'logs')),
    measureFolder(app.getPath('temp'), AbortSignal.timeout(patience)),
  ]);
  return { userDataBytes, cacheBytes, logsBytes, tempBytes };
}

async function measureFolder(folder: string, end?: AbortSignal, level = 0): Promise<number> {
  let bytes = 0;
  try {
    for await (const entry of await opendir(folder)) {
      if (end?.aborted) break;
      const path = join(folder, entry.name);
      if (entry.isFile()) bytes += (await lstat(path).catch(() => null))?.size ?? 0;
      else if (entry.isDirectory() && level < deepestLevel) bytes += await measureFolder(path, end, level + 1);
    }
  } catch {
    // What can't be listed, or vanishes meanwhile, doesn't count.
  }
  return bytes;
}
