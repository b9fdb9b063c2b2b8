/*
 * Parses version texts, ranks them and draws two conclusions: how a client stands under a version
 * policy, and which release channel a build belongs to. Both rest on parseVersion, which gives
 * null for text that it can't read, and compareVersions passes that null on. Null means unknown
 * and not equal, so callers have to tell it from 0.
 */
import type { LogSentence } from '../values/serviceResult.ts';
export type ReleaseChannel = 'dev' | 'beta' | 'rc' | 'stable';

export interface ParsedVersion {
  readonly major: number;
  readonly minor: number;
  readonly patch: number;
  readonly prerelease: readonly (number | string)[];
}

export interface VersionPolicy {
  minimumSupportedVersion: string;
  recommendedClientVersion: string;
  latestVersion: string;
  source: string;
}

export interface ClientVersionStatus extends Readonly<VersionPolicy> {
  readonly currentVersion: string;
  readonly status: 'supported' | 'update_recommended' | 'update_required' | 'unknown';
  /** True when this client may not go on without an update. */
  readonly blocking: boolean;
  readonly message: LogSentence;
  readonly checkedAt: string;
}

const form = /^v?(\d+)\.(\d+)\.(\d+)(?:-([0-9A-Za-z.-]+))?(?:\+[0-9A-Za-z.-]+)?$/;
const identifierForm = /^[0-9A-Za-z-]+$/;

/** More lenient than Semantic Versioning: "v1.02.3" and "1.0.0-01" parse too, as older servers send them. */
export function parseVersion(text: unknown): ParsedVersion | null {
  const match = typeof text === 'string' ? form.exec(text.trim()) : null;
  if (!match) return null;
  const identifiers = match[4]?.split('.') ?? [];
  // The form allows dots anywhere in the tag, so "1.0.0-a..b" gets this far and fails on its empty
  // middle identifier. Without a tag the list is empty and passes.
  if (!identifiers.every(identifier => identifierForm.test(identifier))) return null;
  // Identifiers of digits without a leading zero become numbers, so that beta.2 ranks below
  // beta.10; "01" stays text.
  return Object.freeze({
    major: Number(match[1]),
    minor: Number(match[2]),
    patch: Number(match[3]),
    prerelease: Object.freeze(identifiers.map(part => (/^(0|[1-9]\d*)$/.test(part) ? Number(part) : part))),
  });
}

/** The precedence of Semantic Versioning; null when either version does not parse. */
export function compareVersions(a: unknown, b: unknown): -1 | 0 | 1 | null {
  const left = parseVersion(a);
  const right = parseVersion(b);
  if (!left || !right) return null;
  for (const part of ['major', 'minor', 'patch'] as const) {
    if (left[part] !== right[part]) return left[part] < right[part] ? -1 : 1;
  }
  return comparePrereleases(left.prerelease, right.prerelease);
}

function comparePrereleases(a: ParsedVersion['prerelease'], b: ParsedVersion['prerelease']): -1 | 0 | 1 {
  // A version without a tag outranks the same one with a tag: 1.0.0 against 1.0.0-rc.1 gives 1.
  if (!a.length || !b.length) return a.length === b.length ? 0 : a.length ? -1 : 1;
  for (const [index, left] of a.entries()) {
    const right = b[index];
    if (right === undefined) return 1;
    if (left === right) continue;
    // A number ranks below text, so 1.0.0-1 comes before 1.0.0-alpha.
    if (typeof left !== typeof right) return typeof left === 'number' ? -1 : 1;
    return left < right ? -1 : 1;
  }
  // All of a's identifiers matched, so b is as long or longer, and the longer one wins: rc comes
  // before rc.1.
  return a.length === b.length ? 0 : -1;
}

const messages: Record<ClientVersionStatus['status'], string> = {
  update_required: 'A newer version of Corvela is required.',
  update_recommended: 'A newer Corvela version is recommended.',
  unknown: 'Could not check version.',
  supported: 'This Corvela desktop version is supported.',
};

export function evaluateClientVersion(policy: VersionPolicy, currentVersion: string): ClientVersionStatus {
  const status = findVersionStatus(policy, currentVersion);
  return Object.freeze({
    currentVersion,
    minimumSupportedVersion: policy.minimumSupportedVersion,
    recommendedClientVersion: policy.recommendedClientVersion,
    latestVersion: policy.latestVersion,
    status,
    blocking: status === 'update_required',
    message: messages[status],
    source: policy.source,
    checkedAt: new Date().toISOString(),
  });
}

function findVersionStatus(policy: VersionPolicy, currentVersion: string): ClientVersionStatus['status'] {
  const againstMinimum = compareVersions(currentVersion, policy.minimumSupportedVersion);
  if (againstMinimum === null) return 'unknown';
  if (againstMinimum < 0) return 'update_required';
  // An unreadable recommendation compares as null, not -1, and so counts as "supported".
  return compareVersions(currentVersion, policy.recommendedClientVersion) === -1 ? 'update_recommended' : 'supported';
}

const channels: readonly unknown[] = ['dev', 'beta', 'rc', 'stable'] satisfies ReleaseChannel[];

/** The version decides before anything else: a plain 1.0.0 is on "stable" whatever the build was told. */
export function resolveReleaseChannel(configured: unknown, environment = 'development', version = ''): ReleaseChannel {
  // Text that starts with "v" or has whitespace at either end is not parsed here, which leaves the
  // choice to the configured channel.
  const parsed = /^[^v\s].*\S$/.test(version) ? parseVersion(version) : null;
  if (parsed?.prerelease.length === 0) return 'stable';
  const tag = parsed?.prerelease[0];
  // Only the first identifier counts: 1.0.0-beta.3 gives "beta", while "alpha" falls through to
  // the configured channel.
  if (tag === 'beta' || tag === 'rc') return tag;
  if (channels.includes(configured)) return configured as ReleaseChannel;
  return environment === 'beta' ? 'beta' : 'dev';
}
