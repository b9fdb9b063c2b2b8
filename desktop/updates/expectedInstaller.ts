import type { UpdateInfo } from 'electron-updater';
import { releaseChannelOf } from './releaseChannel.ts';

/** What the feed says about a version. It may say anything. */
export type OfferedUpdate = Pick<UpdateInfo, 'version' | 'files'> & { packages?: unknown };

const sha512 = /^[A-Za-z\d+/]{85}[AQgw]==$/;

/** Whether an address belongs to the feed, which is the only place that an update may come from. */
export function isFeedAddress(address: string, feed: string): boolean {
  const url = URL.parse(address, feed);
  return url !== null && url.origin === new URL(feed).origin && !url.username && !url.password && !url.hash;
}

/** The digest of the one installer that a version must consist of, or null when the feed offers anything else. */
export function expectedDigest({ version, files, packages }: OfferedUpdate, feed: string): string | null {
  const channel = releaseChannelOf(version);
  if (!channel || packages || !Array.isArray(files) || files.length !== 1) return null;
  const [{ url, sha512: digest } = { url: '', sha512: '' }] = files;
  const name = `Corvela-Setup-${version}-${channel}-Windows-x64.exe`;
  const isOurs = isFeedAddress(url, feed) && URL.parse(url, feed)?.pathname.split('/').at(-1) === name;
  return isOurs && sha512.test(digest) ? digest : null;
}
