import type { ReleaseChannel } from '../config/clientVersion.ts';
import type { KillSwitchKey } from './emergencyKillSwitches.ts';
import type { FeatureFlagKey } from './featureFlagKeys.ts';

export type ServiceStatus = 'operational' | 'degraded' | 'maintenance';

/** What the service tells its clients. Always complete: whatever the backend leaves out has its default. */
export interface RemoteClientConfig {
  readonly minimumSupportedVersion: string;
  readonly recommendedClientVersion: string;
  readonly latestVersion: string;
  readonly releaseChannel: ReleaseChannel;
  readonly featureFlags: Readonly<Partial<Record<FeatureFlagKey, boolean>>>;
  readonly killSwitches: Readonly<Partial<Record<KillSwitchKey, boolean>>>;
  readonly maintenance: { readonly status: ServiceStatus; readonly message: string };
  readonly uploadLimits: { readonly maxUploadBytes: number; readonly allowedMimeTypes: readonly string[] };
  readonly urls: { readonly statusPageUrl: string; readonly supportUrl: string; readonly docsUrl: string };
  readonly source: RemoteConfigSource;
  readonly fetchedAt: string;
}

export type RemoteConfigSource = 'defaults' | 'remote' | 'cache';
