import { dirname } from 'node:path';
import type { NsisUpdater } from 'electron-updater';
import { expectedDigest, isFeedAddress } from './expectedInstaller.ts';
import { releaseChannelOf } from './releaseChannel.ts';
import type { UpdateSource } from './updateSource.ts';

/** The client that checks and downloads, held to the feed and to installers that can be verified. */
export async function openUpdateClient({ feed, channel }: UpdateSource): Promise<NsisUpdater> {
  // Only an installed application needs it, and it brings much along.
  const { default: updater } = await import('electron-updater');
  const client = updater.autoUpdater as NsisUpdater;
  const feedChannel = channel === 'stable' ? 'latest' : channel;

  client.netSession.webRequest.onBeforeRequest(({ url }, answer) => answer({ cancel: !isFeedAddress(url, feed) }));
  client.logger = null;
  client.autoDownload = true;
  client.autoInstallOnAppQuit = false;
  client.disableWebInstaller = true;
  client.disableDifferentialDownload = true;
  client.channel = feedChannel;
  // Naming a channel has switched this on.
  client.allowDowngrade = false;
  client.allowPrerelease = channel !== 'stable';
  client.installDirectory = dirname(process.execPath);
  const runsHere = client.isUpdateSupported;
  client.isUpdateSupported = update =>
    releaseChannelOf(update.version) === channel && expectedDigest(update, feed) !== null && runsHere(update);
  client.setFeedURL({ provider: 'generic', url: feed, channel: feedChannel });
  return client;
}
