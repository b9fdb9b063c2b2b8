import { changeEach, changeOne } from '#core/state/changeRecords.ts';
import type { WorkspaceChannel, WorkspaceCommunity } from '../records/workspaceCommunity.ts';

type Communities = readonly WorkspaceCommunity[];

/** Changes one channel's record; communities and categories around others stay the very same. */
export function changeChannel(
  communities: Communities,
  communityId: string,
  channelId: string,
  change: (channel: WorkspaceChannel) => WorkspaceChannel,
): Communities {
  return changeOne(communities, communityId, community => {
    const categories = changeEach(community.categories, category => {
      const channels = changeOne(category.channels, channelId, change);
      return channels === category.channels ? category : { ...category, channels };
    });
    return categories === community.categories ? community : { ...community, categories };
  });
}

/** Marks a channel as unread, with further mentions, or as read. Answers the same list when nothing changes. */
export const applyChannelUnreadState = (
  communities: Communities,
  { communityId, channelId, mentionCount = 0 }: { communityId: string; channelId: string; mentionCount?: number },
  unread: boolean,
): Communities =>
  changeChannel(communities, communityId, channelId, channel =>
    withUnread(channel, unread, unread ? Math.max(0, (channel.mentions ?? 0) + mentionCount) : 0),
  );

export const withUnread = (channel: WorkspaceChannel, unread: boolean, mentions: number): WorkspaceChannel =>
  (channel.unread ?? false) === unread && (channel.mentions ?? 0) === mentions
    ? channel
    : { ...channel, unread, mentions };
