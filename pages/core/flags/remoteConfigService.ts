import type { ReadableStore } from '../state/store.ts';
import type { RemoteClientConfig, RemoteConfigSource } from './remoteConfigModel.ts';

/** Its listeners hear of every applied configuration, after flags and emergency switches took it over. */
export interface RemoteConfigService extends ReadableStore<RemoteClientConfig> {
  /** Never fails: answers the configuration in force afterwards. */
  refresh(options?: { timeoutMs?: number }): Promise<RemoteClientConfig>;
  applyConfig(config: unknown, source?: RemoteConfigSource): RemoteClientConfig;
  loadCachedConfig(): RemoteClientConfig;
  getDefaultConfig(): RemoteClientConfig;
  getRemoteConfigUrl(): string | undefined;
  clearCache(): void;
}

export declare const remoteConfigService: RemoteConfigService;
