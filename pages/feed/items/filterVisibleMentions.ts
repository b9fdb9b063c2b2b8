import { listWorkspaceChannels } from '#communities/joined/workspaceChannels.ts';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { canViewChannel } from '#communities/rules/channelAccess.ts';
import { getCommunityAccess } from '#communities/rules/communityAccess.ts';

/** Somebody's message in a channel, as the home feed lists it. */
export interface MentionItem {
  readonly authorId: string;
  readonly communityId: string;
  readonly channelId: string;
}

interface MentionView<Item> {
  userId: string;
  items: readonly Item[];
  /** What it takes to say who may see what. An item of any other community isn't shown. */
  contexts: readonly WorkspaceCommunity[];
  blockedUserIds: readonly string[];
  mutedCommunityIds: readonly string[];
  mutedChannelIds: readonly string[];
}

/** Leaves those that the person may still see and wants to. */
export function filterVisibleMentions<Item extends MentionItem>(view: MentionView<Item>): Item[] {
  const { userId, items, contexts, blockedUserIds, mutedCommunityIds, mutedChannelIds } = view;
  const visible = new Set(
    contexts.flatMap(community => {
      const access = getCommunityAccess(userId, community);
      const channels = listWorkspaceChannels(community).filter(channel => canViewChannel(access, channel));
      return channels.map(channel => `${community.id} ${channel.id}`);
    }),
  );
  return items.filter(
    ({ authorId, communityId, channelId }) =>
      visible.has(`${communityId} ${channelId}`) &&
      !blockedUserIds.includes(authorId) &&
      !mutedCommunityIds.includes(communityId) &&
      !mutedChannelIds.includes(channelId),
  );
}
