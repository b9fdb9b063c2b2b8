import { listWorkspaceChannels } from '#communities/joined/workspaceChannels.ts';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { getVoiceRights } from '#communities/rules/channelAccess.ts';
import { getCommunityAccess } from '#communities/rules/communityPermissions.ts';

/** The backend tells who is in a voice channel only to those who may go there themselves. */
export function listJoinableRooms(userId: string, community: WorkspaceCommunity): readonly string[] {
  const access = getCommunityAccess(userId, community);
  return listWorkspaceChannels(community)
    .filter(channel => channel.type === 'voice' && getVoiceRights(access, channel).canJoin)
    .map(({ id }) => id);
}
