import { loggingService } from '../../logging/loggingService.ts';
import { isRecord } from '../../values/isRecord.ts';
import type { RemoteClientConfig } from '../remoteConfigModel.ts';

const storageKey = 'zuvan.remoteConfig.v1';

/** For so long a client may go by what it was last told. */
export const remoteConfigLifetime = 86_400_000;

const isRecent = (time: number) => Date.now() - time <= remoteConfigLifetime;

/** Not normalised: it may come from another version of this client. */
export const readCachedRemoteConfig = (): unknown =>
  attempt('Failed to read cached remote config', storage => {
    const entry: unknown = JSON.parse(storage.getItem(storageKey) ?? 'null');
    if (!isRecord(entry)) return undefined;
    const { schemaVersion, cachedAt, config, fetchedAt } = entry;
    if (schemaVersion === 1 && typeof cachedAt === 'number') return isRecent(cachedAt) ? config : undefined;
    return typeof fetchedAt === 'string' && isRecent(Date.parse(fetchedAt)) ? entry : undefined;
  });

export const writeRemoteConfigCache = (config: RemoteClientConfig): void =>
  attempt('Failed to cache remote config', storage => {
    storage.setItem(storageKey, JSON.stringify({ schemaVersion: 1, cachedAt: Date.now(), config }));
  });

/** Tells what another window has stored or cleared. */
export const followRemoteConfigCache = (listener: () => void): void =>
  addEventListener('storage', ({ key }) => {
    if (key === storageKey) listener();
  });

export const clearRemoteConfigCache = (): void =>
  attempt('Failed to clear remote config cache', storage => storage.removeItem(storageKey));

function attempt<T>(failure: string, operation: (storage: Storage) => T): T | undefined {
  try {
    return operation(localStorage);
  } catch (error) {
    loggingService.logWarn(failure, { error }, 'remote-config');
    return undefined;
  }
}
