import { isLoopback } from '#contract/links/loopback.ts';
import { type AppConfiguration, appConfiguration } from '../config/appConfiguration.ts';
import { loggingService } from '../logging/loggingService.ts';
import { createListeners } from '../state/listeners.ts';
import type { ReadableStore } from '../state/store.ts';
import { isRecord } from '../values/isRecord.ts';
import { emergencyKillSwitches } from './emergencyKillSwitches.ts';
import { featureFlagService } from './featureFlagService.ts';
import { backendFunctionUrl } from './remote/backendFunctionUrl.ts';
import { normalizeRemoteConfig } from './remote/normalizeRemoteConfig.ts';
import {
  clearRemoteConfigCache,
  followRemoteConfigCache,
  readCachedRemoteConfig,
  remoteConfigLifetime,
  writeRemoteConfigCache,
} from './remote/remoteConfigCache.ts';
import { requestRemoteConfig } from './remote/requestRemoteConfig.ts';
import type { RemoteClientConfig, RemoteConfigSource } from './remoteConfigModel.ts';

/** Its listeners hear of every applied configuration, after flags and emergency switches took it over. */
export interface RemoteConfigService extends ReadableStore<RemoteClientConfig> {
  /**
   * Never fails: answers the configuration in force afterwards. Right after an answer it asks again only when a person
   * wants that.
   */
  refresh(options?: { timeoutMs?: number; byPerson?: boolean }): Promise<RemoteClientConfig>;
  applyConfig(config: unknown, source?: RemoteConfigSource): RemoteClientConfig;
  loadCachedConfig(): RemoteClientConfig;
  /** For windows that ask nobody themselves: they go by what another one was told. */
  followCachedConfig(): void;
  getDefaultConfig(): RemoteClientConfig;
  getRemoteConfigUrl(): string | undefined;
  clearCache(): void;
}

const pauseAfterSuccess = 300_000;
const pausesAfterFailures = [30_000, 60_000, 120_000, 300_000] as const;

export function createRemoteConfigService(configuration: AppConfiguration): RemoteConfigService {
  const listeners = createListeners<RemoteClientConfig>();
  const getDefaultConfig = () => normalizeRemoteConfig({}, 'defaults');
  let current = getDefaultConfig();
  let running: Promise<RemoteClientConfig> | undefined;
  let nextRequestAt = Number.NEGATIVE_INFINITY;
  let failures = 0;

  function applyConfig(config: unknown, source: RemoteConfigSource = 'remote'): RemoteClientConfig {
    current = normalizeRemoteConfig(config, source);
    if (source === 'remote') writeRemoteConfigCache(current);
    featureFlagService.applyRemoteConfig(current.featureFlags);
    emergencyKillSwitches.applyRemoteConfig(current.killSwitches);
    listeners.tell(current);
    return current;
  }

  function loadCachedConfig(): RemoteClientConfig {
    const cached = readCachedRemoteConfig();
    return isRecord(cached) ? applyConfig(cached, 'cache') : applyConfig({}, 'defaults');
  }

  async function request(url: string, timeoutMs: number): Promise<RemoteClientConfig> {
    try {
      const config = await requestRemoteConfig(url, timeoutMs);
      failures = 0;
      nextRequestAt = performance.now() + pauseAfterSuccess;
      return applyConfig(config);
    } catch (error) {
      nextRequestAt = performance.now() + (pausesAfterFailures[failures] ?? pauseAfterSuccess);
      failures += 1;
      const message = 'Remote config refresh failed; using cached/default config';
      loggingService.logWarn(message, { error }, 'remote-config');
      // Where the cache can't be written, reading it would lift the emergency switches that are in force.
      return isStillValid(current) ? current : loadCachedConfig();
    }
  }

  const getRemoteConfigUrl = () => findRemoteConfigUrl(configuration);

  return {
    getSnapshot: () => current,
    subscribe: listeners.add,
    async refresh({ timeoutMs = 3_500, byPerson = false } = {}) {
      if (performance.now() < nextRequestAt && !byPerson) return current;
      if (running) return running;
      const url = getRemoteConfigUrl();
      if (!url) return loadCachedConfig();
      running = request(url, timeoutMs).finally(() => {
        running = undefined;
      });
      return running;
    },
    applyConfig,
    loadCachedConfig,
    followCachedConfig() {
      loadCachedConfig();
      followRemoteConfigCache(loadCachedConfig);
    },
    getDefaultConfig,
    getRemoteConfigUrl,
    clearCache: clearRemoteConfigCache,
  };
}

export const remoteConfigService = createRemoteConfigService(appConfiguration);

const isStillValid = ({ source, fetchedAt }: RemoteClientConfig) =>
  source === 'remote' && Date.now() - Date.parse(fetchedAt) <= remoteConfigLifetime;

function findRemoteConfigUrl(configuration: AppConfiguration): string | undefined {
  const url = URL.parse(configuration.remoteConfigUrl || (backendFunctionUrl(configuration, 'client-config') ?? ''));
  return url && (url.protocol === 'https:' || isLoopback(url)) ? url.href : undefined;
}
