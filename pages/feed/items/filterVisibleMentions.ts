import { listWorkspaceChannels } from '#communities/joined/workspaceChannels.ts';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { canViewChannel } from '#communities/rules/channelAccess.ts';
import { getCommunityAccess } from '#communities/rules/communityPermissions.ts';

/** Somebody's message in a channel, as the home feed lists it. */
export interface MentionItem {
  readonly authorId: string;
  readonly communityId: string;
  readonly channelId: string;
}

interface MentionView<Item> {
  userId: string;
  items: readonly Item[];
  /** What it takes to say who may see what. */
  contexts: readonly WorkspaceCommunity[];
  /** Of which communities that is known. For others the word of the backend counts, which has just listed their items. */
  answeredIds: readonly string[];
  blockedUserIds: readonly string[];
  mutedCommunityIds: readonly string[];
  mutedChannelIds: readonly string[];
}

/** Leaves those that the person may still see and wants to. */
export function filterVisibleMentions<Item extends MentionItem>(view: MentionView<Item>): Item[] {
  const { userId, items, contexts, answeredIds, blockedUserIds, mutedCommunityIds, mutedChannelIds } = view;
  const known = new Set(contexts.map(({ id }) => id));
  const visible = new Set(
    contexts.flatMap(community => {
      const access = getCommunityAccess(userId, community);
      const channels = listWorkspaceChannels(community).filter(channel => canViewChannel(access, channel));
      return channels.map(channel => `${community.id} ${channel.id}`);
    }),
  );
  return items.filter(
    ({ authorId, communityId, channelId }) =>
      (known.has(communityId) ? visible.has(`${communityId} ${channelId}`) : !answeredIds.includes(communityId)) &&
      !blockedUserIds.includes(authorId) &&
      !mutedCommunityIds.includes(communityId) &&
      !mutedChannelIds.includes(channelId),
  );
}
