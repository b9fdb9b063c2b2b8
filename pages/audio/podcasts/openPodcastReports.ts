import { openCommunity } from '#communities/opening/openCommunity.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { openPodcastSection } from './parts/podcastPlace.ts';

/** Leads to what listeners have reported. Who moderates a podcast may have no other say in its community. */
export async function openPodcastReports(shell: Shell, communityId: string): Promise<boolean> {
  return (await openCommunity(shell, communityId)) && openPodcastSection(shell, { communityId }, 'moderation');
}
