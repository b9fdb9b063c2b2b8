import { isReleaseFeatureEnabled } from '#core/config/releaseManifest.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import { kept } from '#shell/kernel/kept.ts';
import {
  type ActiveVoiceRoom,
  activeVoiceRooms,
  blockedUserIds,
  type DirectInbox,
  directInbox,
  liveShareCount,
  type NotificationPolicy,
  notificationPolicy,
  type VisibleEvent,
  visibleEvents,
} from '#shell/navigation/badgeFacts.ts';
import { communityStore } from '../joined/communityStore.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { canViewChannel } from '../rules/channelAccess.ts';
import { getCommunityAccess } from '../rules/communityAccess.ts';

/** The counts beside destinations and communities. */
export interface Badges {
  readonly dmUnread: number;
  readonly communityUnread: number;
  /** Only communities with something unread. */
  readonly communityUnreadById: Readonly<Record<string, number>>;
  readonly liveActive: number;
  readonly radioLive: number;
  readonly eventUpcoming: number;
}

export interface BadgeInput {
  now?: number;
  communities: readonly WorkspaceCommunity[];
  inbox: DirectInbox;
  policy: NotificationPolicy;
  blocked: readonly string[];
  voiceRooms: readonly ActiveVoiceRoom[];
  events: readonly VisibleEvent[];
  liveShares: number;
}

const week = 604_800_000;

/** Whoever doesn't want to be disturbed still sees what is unread, but not what goes on or comes up. */
export function deriveBadges(input: BadgeInput): Badges {
  const { doNotDisturb } = input.policy;
  const communityUnreadById = countUnreadByCommunity(input);
  return {
    dmUnread: countDirectMessages(input),
    communityUnread: sum(Object.values(communityUnreadById)),
    communityUnreadById,
    liveActive: isReleaseFeatureEnabled('liveWorkspace') ? input.liveShares : 0,
    radioLive: doNotDisturb || !isReleaseFeatureEnabled('radio') ? 0 : countLiveRadio(input),
    eventUpcoming: doNotDisturb || !isReleaseFeatureEnabled('events') ? 0 : countUpcomingEvents(input),
  };
}

const sum = (numbers: readonly number[]) => numbers.reduce((total, number) => total + number, 0);

function countDirectMessages({ inbox, blocked, now = Date.now() }: BadgeInput): number {
  const counted = inbox.conversations.filter(
    ({ archivedAt, participantUserId, mutedUntil }) =>
      !archivedAt && !blocked.includes(participantUserId) && !(mutedUntil && Date.parse(mutedUntil) > now),
  );
  return sum([...counted, ...inbox.groups].map(({ unreadCount }) => unreadCount));
}

/** Mentions count one by one; whatever else is unread counts once for its channel. */
function countUnreadByCommunity({ communities, policy }: BadgeInput): Record<string, number> {
  const counts: Record<string, number> = {};
  for (const community of communities) {
    if (policy.mutedCommunityIds.includes(community.id)) continue;
    const access = getCommunityAccess(community.currentUserMembershipUserId ?? '', community);
    const channels = new Map(community.categories.flatMap(({ channels }) => channels).map(one => [one.id, one]));
    const count = sum(
      [...channels.values()]
        .filter(channel => !policy.mutedChannelIds.includes(channel.id) && canViewChannel(access, channel))
        .map(({ mentions = 0, unread = false }) => (mentions > 0 ? mentions : Number(unread))),
    );
    if (count) counts[community.id] = count;
  }
  return counts;
}

function countLiveRadio({ voiceRooms, communities, policy }: BadgeInput): number {
  const live = voiceRooms.filter(
    ({ source, participantCount, communityId, channelId }) =>
      source === 'realtime' &&
      participantCount > 0 &&
      communities.some(({ id, kind }) => id === communityId && kind === 'radio') &&
      !policy.mutedCommunityIds.includes(communityId) &&
      !policy.mutedChannelIds.includes(channelId),
  );
  return new Set(live.map(({ communityId, channelId }) => `${communityId} ${channelId}`)).size;
}

function countUpcomingEvents({ events, now = Date.now() }: BadgeInput): number {
  const upcoming = events.filter(({ cancelledAt, currentUserRsvp, startsAt }) => {
    const wait = Date.parse(startsAt) - now;
    return !cancelledAt && currentUserRsvp !== 'not_going' && wait >= 0 && wait <= week;
  });
  return new Set(upcoming.map(({ id }) => id)).size;
}

export const badges = kept('badges', ({ use }) =>
  deriveStore(
    {
      communities: use(communityStore),
      inbox: use(directInbox),
      policy: use(notificationPolicy),
      blocked: use(blockedUserIds),
      voiceRooms: use(activeVoiceRooms),
      events: use(visibleEvents),
      liveShares: use(liveShareCount),
    },
    deriveBadges,
  ),
);
