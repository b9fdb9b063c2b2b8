import { loggingService } from '../../logging/loggingService.ts';
import type { LocalDataMigrationResult, LocalDataScope } from '../localDataMigrationService.ts';

const prefix = 'zuvan:local-data-backup:v2';
const keptBackups = 5;
const longestBackup = 12_000;

/** Removes a value that can't be repaired and keeps the beginning of its text, for whoever has to find out why. */
export function putAside(
  { storage, result }: { storage: Storage; result: LocalDataMigrationResult },
  scope: LocalDataScope,
  key: string,
): void {
  const text = storage.getItem(key);
  storage.removeItem(key);
  result.resetScopes.push(scope);
  if (!text) return;
  const backupKey = `${prefix}:${Date.now()}:${scope}`;
  try {
    storage.setItem(backupKey, text.slice(0, longestBackup));
    result.backupKeys.push(backupKey);
    for (const old of listBackups(storage).slice(0, -keptBackups)) storage.removeItem(old);
  } catch (error) {
    loggingService.logWarn('A reset value could not be kept.', { scope, error }, 'local-data');
  }
}

export const countBackups = (storage: Storage): number => listBackups(storage).length;

/** The oldest first. */
const listBackups = (storage: Storage) =>
  Array.from(storage, (_, index) => storage.key(index) ?? '')
    .filter(key => key.startsWith(prefix))
    .sort();
