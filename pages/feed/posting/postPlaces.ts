import { listWorkspaceChannels } from '#communities/joined/workspaceChannels.ts';
import type { WorkspaceChannel, WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { getChannelRights } from '#communities/rules/channelAccess.ts';
import { getCommunityAccess } from '#communities/rules/communityPermissions.ts';

/** What is said in a secret community stays there. */
export const mayHoldPosts = ({ kind, visibility, currentUserMembershipUserId }: WorkspaceCommunity): boolean =>
  kind === 'text' && visibility !== 'secret' && currentUserMembershipUserId !== undefined;

/** The channels of a community into which the person may write a post. */
export function listPostChannels(userId: string, community: WorkspaceCommunity): WorkspaceChannel[] {
  const access = getCommunityAccess(userId, community);
  return listWorkspaceChannels(community).filter(
    channel =>
      (channel.type === 'text' || channel.type === 'announcement') &&
      getChannelRights(access, channel).sendBlockReason === undefined,
  );
}
