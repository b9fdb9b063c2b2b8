import { isCommunityKindEnabled } from '#core/config/releaseGates.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { communityStore } from '../joined/communityStore.ts';
import { listWorkspaceChannels } from '../joined/workspaceChannels.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { resolveCommunityLanding } from '../rules/communityLanding.ts';
import { getCommunityAccess } from '../rules/communityPermissions.ts';

/** Opens a community at a channel, or where the person left it. Answers whether they got there. */
export async function openCommunity(shell: Shell, communityId: string, channelId?: string): Promise<boolean> {
  const community = shell.use(communityStore).find(communityId);
  if (!community) return false;
  const { view } = resolveCommunityLanding(community);
  return shell.navigation.open(view, () => selectCommunity(shell, community, channelId));
}

/** Belongs with every change to a community's view. The community may come from outside the list. */
export function selectCommunity({ use }: Shell, community: WorkspaceCommunity, channelId?: string): void {
  const communities = use(communityStore);
  const { selection, memory } = communities;
  if (community.kind === 'radio') {
    const isChat = listWorkspaceChannels(community).some(({ id }) => id === channelId);
    memory.remember('radioSection', community.id, isChat ? 'listenerChat' : 'live');
    if (isChat) memory.remember('radioSession', community.id, null);
  }
  if (community.kind === 'podcast') memory.remember('podcastSection', community.id, 'episodes');
  communities.addCommunity(community);
  selection.switchCommunity(community.id, channelId);
}

/** Opens it where newcomers arrive. */
export function openCommunityLanding(shell: Shell, communityId: string): Promise<boolean> {
  const community = shell.use(communityStore).find(communityId);
  return openCommunity(shell, communityId, community && resolveCommunityLanding(community).channelId);
}

/** Opens the page that tells members about their community. */
export async function openCommunityHome(shell: Shell, communityId: string): Promise<boolean> {
  const community = shell.use(communityStore).find(communityId);
  const isOffered = community && isCommunityKindEnabled(community.kind);
  if (!isOffered || !getCommunityAccess(shell.userId, community).isMember) return false;
  return shell.navigation.open({ view: 'communityHome', communityId });
}
