import { getCommunityAccess } from '#communities/rules/communityAccess.ts';
import { resolveCommunityLanding } from '#communities/rules/communityLanding.ts';
import { isCommunityKindEnabled } from '#core/config/releaseGates.ts';
import type { Shell } from '../kernel/shell.ts';

/** Opens a community at a channel, or where the person left it. Answers whether they got there. */
export async function openCommunity(shell: Shell, communityId: string, channelId?: string): Promise<boolean> {
  const { communities, selection, memory } = shell.workspace;
  const community = communities.find(communityId);
  if (!community) return false;
  const { view } = resolveCommunityLanding(community);
  return shell.navigation.open(view, () => {
    if (community.kind === 'radio') memory.remember('radioSection', communityId, 'live');
    if (community.kind === 'podcast') memory.remember('podcastSection', communityId, 'episodes');
    selection.switchCommunity(communityId, channelId);
  });
}

/** Opens it where newcomers arrive. */
export function openCommunityLanding(shell: Shell, communityId: string): Promise<boolean> {
  const community = shell.workspace.communities.find(communityId);
  return openCommunity(shell, communityId, community && resolveCommunityLanding(community).channelId);
}

/** Opens the page that tells members about their community. */
export async function openCommunityHome(shell: Shell, communityId: string): Promise<boolean> {
  const community = shell.workspace.communities.find(communityId);
  const isOffered = community && !community.originalSourceReadKey && isCommunityKindEnabled(community.kind);
  if (!isOffered || !getCommunityAccess(shell.userId ?? '', community).isMember) return false;
  return shell.navigation.open({ view: 'communityHome', communityId });
}
