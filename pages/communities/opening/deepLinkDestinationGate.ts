import { isChannelTypeEnabled, isCommunityKindEnabled, isDeepLinkKindEnabled } from '#core/config/releaseGates.ts';
import { isUuid } from '#core/values/isUuid.ts';
import { type BusinessLinkTarget, buildBusinessLinkPath } from '#shell/links/businessLinkRoutes.ts';
import type { DeepLinkAction } from '#shell/links/deepLink.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { canViewChannel } from '../rules/channelAccess.ts';
import { getCommunityAccess } from '../rules/communityAccess.ts';

export interface GateContext {
  /** Absent while nobody is signed in. */
  currentUserId: string | undefined;
  communities: readonly WorkspaceCommunity[];
  blockedUserIds: readonly string[];
  /** The page's own copy of a message, where it has one. */
  findMessage(
    channelId: string,
    messageId: string,
  ): { readonly authorId: string; readonly deletedAt?: string | null | undefined } | undefined;
}

export type GateResult = { readonly allowed: true } | { readonly allowed: false; readonly reason: string };

type CommunityLink = Extract<DeepLinkAction, { communityId: string }>;

/** Decides whether somebody may go where a link leads. The reason is a sentence for that person. */
export const deepLinkDestinationGate = {
  validate(link: DeepLinkAction, context: GateContext): GateResult {
    const reason = findObstacle(link, context);
    return reason ? { allowed: false, reason } : { allowed: true };
  },
};

function findObstacle(link: DeepLinkAction, context: GateContext): string | undefined {
  if (!isDeepLinkKindEnabled(link.type)) return 'This destination is not included in Corvela V1 Core.';
  switch (link.type) {
    case 'authCallback':
    case 'authOpen':
    case 'sessionContinue':
    case 'passwordRecovery':
    case 'emailVerification':
    case 'invite':
      return undefined;
  }
  if (!context.currentUserId) return 'Sign in before opening this notification.';
  switch (link.type) {
    case 'friends':
    case 'clips':
    case 'publicPost':
      return undefined;
    case 'business':
      return isBusinessTarget(link.target) ? undefined : 'This Business link is invalid.';
    case 'directMessage':
      return link.conversationId ? undefined : 'This direct message link is invalid.';
    case 'liveNow':
      return link.liveSessionId ? undefined : 'This live stream link is invalid.';
    case 'profile':
      return link.username ? undefined : 'This profile link is invalid.';
    case 'profileUser':
      return isUuid(link.userId) ? undefined : 'This profile link is invalid.';
    case 'publicAddress':
      return link.communitySlug ? undefined : 'This community link is invalid.';
    default:
      return findCommunityObstacle(link, context.currentUserId, context);
  }
}

function findCommunityObstacle(link: CommunityLink, userId: string, context: GateContext): string | undefined {
  const community = context.communities.find(({ id }) => id === link.communityId);
  if (!community) return 'This destination is no longer available.';
  if (!isCommunityKindEnabled(community.kind)) return 'This community type is not included in Corvela V1 Core.';
  const access = getCommunityAccess(userId, community);
  const { isMember, canViewPublicContent } = access;
  if (!isMember && !canViewPublicContent) return 'This destination is private or no longer accessible.';
  const { type } = link;
  if (type === 'radio') return community.kind === 'radio' ? undefined : 'This Radio session is no longer available.';
  if (type === 'podcast') {
    return community.kind === 'podcast' ? undefined : 'This Podcast episode is no longer available.';
  }
  if (type !== 'community' && !isMember) return 'Join this community before opening its meeting.';

  const { channelId } = link;
  if (!channelId) return undefined;
  const channel = community.categories.flatMap(({ channels }) => channels).find(({ id }) => id === channelId);
  if (!channel || !isChannelTypeEnabled(channel.type) || !canViewChannel(access, channel)) {
    return !isMember && channel?.isPrivate
      ? 'This channel is private or no longer accessible.'
      : 'This channel is private, outside V1 Core, or no longer accessible.';
  }
  const message = 'messageId' in link && link.messageId && context.findMessage(channelId, link.messageId);
  if (!message) return undefined;
  if (message.deletedAt) return 'This message is no longer available.';
  const isBlocked = context.blockedUserIds.includes(message.authorId);
  return isBlocked ? 'This message is unavailable because the author is blocked.' : undefined;
}

function isBusinessTarget(target: BusinessLinkTarget): boolean {
  try {
    buildBusinessLinkPath(target);
    return true;
  } catch {
    return false;
  }
}
