import { deriveStore } from '#core/state/deriveStore.ts';
import { kept } from '#shell/kernel/kept.ts';
import { type NotificationPolicySnapshot, notificationPolicy } from '#shell/navigation/badgeFacts.ts';
import { communityStore } from '../joined/communityStore.ts';
import { listWorkspaceChannels } from '../joined/workspaceChannels.ts';
import type { WorkspaceChannel, WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { canViewChannel } from '../rules/channelAccess.ts';
import { getCommunityAccess } from '../rules/communityPermissions.ts';

/** What is unread in the communities that aren't muted. */
export const communityUnread = kept('communityUnread', ({ use }) =>
  deriveStore({ communities: use(communityStore), policy: use(notificationPolicy) }, ({ communities, policy }) => {
    const communityUnreadById = countUnreadByCommunity(communities, policy);
    const counts = Object.values(communityUnreadById);
    return {
      communityUnreadById,
      communityUnread: counts.reduce((total, count) => total + count, 0),
      unreadChannelIds: communities.flatMap(one => listUnreadChannels(one, policy)).map(({ id }) => id),
    };
  }),
);

/** Only communities with something unread. Mentions count one by one; whatever else is unread once for its channel. */
export function countUnreadByCommunity(
  communities: readonly WorkspaceCommunity[],
  policy: NotificationPolicySnapshot,
): Readonly<Record<string, number>> {
  const counts: Record<string, number> = {};
  for (const community of communities) {
    const unread = listUnreadChannels(community, policy);
    const count = unread.reduce((total, { mentions = 0 }) => total + Math.max(mentions, 1), 0);
    if (count) counts[community.id] = count;
  }
  return counts;
}

function listUnreadChannels(
  community: WorkspaceCommunity,
  policy: NotificationPolicySnapshot,
): readonly WorkspaceChannel[] {
  if (policy.mutedCommunityIds.includes(community.id)) return [];
  const access = getCommunityAccess(community.currentUserMembershipUserId ?? '', community);
  const channels = new Map(listWorkspaceChannels(community).map(one => [one.id, one]));
  return [...channels.values()].filter(
    channel =>
      (channel.unread || (channel.mentions ?? 0) > 0) &&
      !policy.mutedChannelIds.includes(channel.id) &&
      canViewChannel(access, channel),
  );
}
