import { isRecord, isText } from '../contract/exchanges/reader.ts';
import { serviceDomain } from '../contract/serviceDomain.ts';
import { releaseChannelOf } from './releaseChannel.ts';

/** Where updates come from, and whom to believe. */
export interface UpdateSource {
  /** An https address without anything but a host and a path. */
  feed: string;
  /** The SHA-256 digest of the publisher's certificate, in upper-case hexadecimal. */
  signer: string;
  channel: string;
}

const channels = ['stable', 'beta', 'rc', 'dev'];

/** Null for a build that must not update itself. One that names its feed lets nobody else name it or its signer. */
export function readUpdateSource(
  version: string,
  manifest: unknown,
  environment: Record<string, string | undefined>,
): UpdateSource | null {
  const { zuvanWindowsUpdateFeed, zuvanWindowsUpdateSigner } = isRecord(manifest) ? manifest : {};
  const isBuiltIn = isText(zuvanWindowsUpdateFeed);
  const feed = isBuiltIn
    ? readFeed(zuvanWindowsUpdateFeed, [serviceDomain])
    : readFeed(environment.ZUVAN_UPDATE_FEED_URL, readHosts(environment.ZUVAN_UPDATE_FEED_HOST_ALLOWLIST));
  const signer = readSigner(isBuiltIn ? zuvanWindowsUpdateSigner : environment.ZUVAN_UPDATE_SIGNER_SHA256);
  const channel = releaseChannelOf(version);
  const expectedChannel = environment.ZUVAN_RELEASE_CHANNEL?.trim().toLowerCase() || channel;
  const isLocal = environment.ZUVAN_ISOLATED_LOCAL_BUILD === '1';
  if (isLocal || !feed || !signer || !channel) return null;
  return channels.includes(channel) && channel === expectedChannel ? { feed, signer, channel } : null;
}

/** Without wildcards, ports and paths: each stands for exactly one host. */
const readHosts = (list = '') =>
  list
    .split(',')
    .map(host => host.trim().toLowerCase())
    .filter(host => host && !/[*/:]/.test(host));

function readFeed(value = '', hosts: string[]): string | null {
  const text = value.trim();
  const [, host = ''] = /^https:\/\/([^/?#]+)(?:\/[^?#]*)?$/i.exec(text) ?? [];
  return hosts.includes(host.toLowerCase()) && URL.canParse(text) ? new URL(text).href : null;
}

function readSigner(value: unknown): string | null {
  const signer = isText(value) ? value.trim().toUpperCase() : '';
  return /^[\dA-F]{64}$/.test(signer) ? signer : null;
}
