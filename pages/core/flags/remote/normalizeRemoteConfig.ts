import { appConfiguration } from '../../config/appConfiguration.ts';
import type { ReleaseChannel } from '../../config/clientVersion.ts';
import { isRecord } from '../../values/isRecord.ts';
import { emergencyKillSwitches } from '../emergencyKillSwitches.ts';
import { featureFlagKeys } from '../featureFlagKeys.ts';
import type { RemoteClientConfig, RemoteConfigSource, ServiceStatus } from '../remoteConfigModel.ts';
import { normalizeUploadLimits } from './normalizeUploadLimits.ts';

const versionForm = /^\d+\.\d+\.\d+(-[\dA-Za-z.-]+)?(\+[\dA-Za-z.-]+)?$/;
const channels: readonly unknown[] = ['dev', 'beta', 'stable'] satisfies ReleaseChannel[];
const statuses: readonly unknown[] = ['maintenance', 'degraded', 'operational'] satisfies ServiceStatus[];

/** Completes what the backend said, whatever it said; nothing at all gives the defaults. */
export function normalizeRemoteConfig(raw: unknown, source: RemoteConfigSource): RemoteClientConfig {
  const given = membersOf(raw);
  const { status, message } = membersOf(given.maintenance);
  const { statusPageUrl, supportUrl, docsUrl } = membersOf(given.urls);
  return Object.freeze({
    minimumSupportedVersion: readVersion(given.minimumSupportedVersion, '0.1.0'),
    recommendedClientVersion: readVersion(given.recommendedClientVersion, appConfiguration.version),
    latestVersion: readVersion(given.latestVersion, appConfiguration.version),
    releaseChannel: channels.includes(given.releaseChannel)
      ? (given.releaseChannel as ReleaseChannel)
      : appConfiguration.releaseChannel,
    featureFlags: readFeatureFlags(given.featureFlags),
    killSwitches: Object.freeze(emergencyKillSwitches.sanitizeOverrides(given.killSwitches, 'remote')),
    maintenance: Object.freeze({
      status: readServiceStatus(status),
      message: readText(message, 240) ?? 'Corvela services are operating normally.',
    }),
    uploadLimits: normalizeUploadLimits(given.uploadLimits),
    urls: Object.freeze({
      statusPageUrl: readUrl(statusPageUrl, appConfiguration.statusPageUrl),
      supportUrl: readUrl(supportUrl, ''),
      docsUrl: readUrl(docsUrl, ''),
    }),
    source,
    fetchedAt: new Date().toISOString(),
  });
}

export const readServiceStatus = (value: unknown): ServiceStatus =>
  statuses.includes(value) ? (value as ServiceStatus) : 'operational';

const membersOf = (value: unknown): Record<string, unknown> => (isRecord(value) ? value : {});

const readText = (value: unknown, longest: number) =>
  typeof value === 'string' ? value.trim().slice(0, longest) : undefined;

function readVersion(value: unknown, otherwise: string): string {
  const version = readText(value, 64);
  return version && versionForm.test(version) ? version : otherwise;
}

function readUrl(value: unknown, otherwise: string): string {
  const url = URL.parse(readText(value, 2048) ?? '');
  return url && ['http:', 'https:'].includes(url.protocol) ? url.href : otherwise;
}

/** Older clients are told of flags that they don't know, so unlike elsewhere these are no reason for a warning. */
function readFeatureFlags(value: unknown): RemoteClientConfig['featureFlags'] {
  const given = membersOf(value);
  const known = featureFlagKeys.filter(key => typeof given[key] === 'boolean');
  return Object.freeze(Object.fromEntries(known.map(key => [key, given[key]])));
}
