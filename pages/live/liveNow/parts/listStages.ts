import { listWorkspaceChannels } from '#communities/joined/workspaceChannels.ts';
import type { WorkspaceChannel, WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { getVoiceRights } from '#communities/rules/channelAccess.ts';
import { getCommunityAccess } from '#communities/rules/communityAccess.ts';

export interface Stage {
  readonly community: WorkspaceCommunity;
  readonly channel: WorkspaceChannel;
}

/** The voice channels that the person may enter: whoever shares a screen there is live. */
export const listStages = (userId: string, communities: readonly WorkspaceCommunity[]): Stage[] =>
  communities.flatMap(community => {
    const access = getCommunityAccess(userId, community);
    return listWorkspaceChannels(community)
      .filter(channel => channel.type === 'voice' && getVoiceRights(access, channel).canJoin)
      .map(channel => ({ community, channel }));
  });
