import type { Shell } from '#shell/kernel/shell.ts';
import { openDeepLink } from '#shell/navigation/followLink.ts';
import { openPodcastSection } from './parts/podcastPlace.ts';

/** Leads to the series of a podcast, also of one that the person isn't in. */
export async function openSeries(shell: Shell, communityId: string): Promise<void> {
  if (await openDeepLink(shell, { type: 'community', communityId })) {
    await openPodcastSection(shell, { communityId }, 'series');
  }
}
