import { deriveStore } from '#core/state/deriveStore.ts';
import { kept } from '#shell/kernel/kept.ts';
import { type NotificationPolicy, notificationPolicy } from '#shell/navigation/badgeFacts.ts';
import { communityStore } from '../joined/communityStore.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { canViewChannel } from '../rules/channelAccess.ts';
import { getCommunityAccess } from '../rules/communityAccess.ts';

/** What is unread in the communities that aren't muted. */
export const communityUnread = kept('communityUnread', ({ use }) =>
  deriveStore({ communities: use(communityStore), policy: use(notificationPolicy) }, ({ communities, policy }) => {
    const communityUnreadById = countUnreadByCommunity(communities, policy);
    const counts = Object.values(communityUnreadById);
    return { communityUnreadById, communityUnread: counts.reduce((total, count) => total + count, 0) };
  }),
);

/** Only communities with something unread. Mentions count one by one; whatever else is unread once for its channel. */
export function countUnreadByCommunity(
  communities: readonly WorkspaceCommunity[],
  policy: NotificationPolicy,
): Readonly<Record<string, number>> {
  const counts: Record<string, number> = {};
  for (const community of communities) {
    if (policy.mutedCommunityIds.includes(community.id)) continue;
    const access = getCommunityAccess(community.currentUserMembershipUserId ?? '', community);
    const channels = new Map(community.categories.flatMap(({ channels }) => channels).map(one => [one.id, one]));
    const count = [...channels.values()]
      .filter(channel => !policy.mutedChannelIds.includes(channel.id) && canViewChannel(access, channel))
      .reduce((total, { mentions = 0, unread = false }) => total + (mentions > 0 ? mentions : Number(unread)), 0);
    if (count) counts[community.id] = count;
  }
  return counts;
}
