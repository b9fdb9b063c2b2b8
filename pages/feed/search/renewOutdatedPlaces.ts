import { communityStore } from '#communities/joined/communityStore.ts';
import { listWorkspaceChannels } from '#communities/joined/workspaceChannels.ts';
import { toPlainWords } from '#core/identifiers/fitWords.ts';
import type { Shell } from '#shell/kernel/shell.ts';

/**
 * Nobody is told of a channel that is closed to them now. One that should have been found and wasn't may be such a one:
 * its community is read again, and takes what is gone out of the results.
 */
export function renewOutdatedPlaces({ use }: Shell, query: string, found: readonly { readonly id: string }[]): void {
  const words = toPlainWords(query);
  // Nobody was asked about less.
  if (words.length < 2) return;
  const ids = new Set(found.map(({ id }) => id));
  const communities = use(communityStore);
  for (const community of communities.getSnapshot()) {
    if (!community.currentUserMembershipUserId || community.structureStatus !== 'ready') continue;
    const isMissing = listWorkspaceChannels(community).some(
      channel => !ids.has(channel.id) && toPlainWords(channel.name).includes(words),
    );
    if (isMissing) void communities.reloadStructure(community.id);
  }
}
