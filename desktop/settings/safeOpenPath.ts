import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { app } from 'electron';
import type { AppFolder } from '../contract/exchanges/fileExchanges.ts';

/** The folder behind a page's word for it. The one for logs is there afterwards. */
export function resolveSafeOpenPath(target: AppFolder): string {
  if (target === 'downloads') return app.getPath('downloads');
  const userData = app.getPath('userData');
  if (target === 'userData') return userData;
  const logs = join(userData, 'logs');
  mkdirSync(logs, { recursive: true });
  return logs;
}
