import { listWorkspaceChannels } from '#communities/joined/workspaceChannels.ts';
import type { WorkspaceChannel, WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { getVoiceRights } from '#communities/rules/channelAccess.ts';
import { getCommunityAccess } from '#communities/rules/communityPermissions.ts';

export interface Stage {
  readonly community: WorkspaceCommunity;
  readonly channel: WorkspaceChannel;
}

/** The voice channels where the person may share a screen: whoever does so is live. */
export const listStages = (userId: string, communities: readonly WorkspaceCommunity[]): Stage[] =>
  communities.flatMap(community => {
    const access = getCommunityAccess(userId, community);
    return listWorkspaceChannels(community)
      .filter(channel => {
        const { canJoin, canSpeak } = getVoiceRights(access, channel);
        return channel.type === 'voice' && canJoin && canSpeak;
      })
      .map(channel => ({ community, channel }));
  });
