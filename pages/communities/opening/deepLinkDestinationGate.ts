import { isChannelTypeEnabled, isCommunityKindEnabled, isDeepLinkKindEnabled } from '#core/config/releaseGates.ts';
import { isUuid } from '#core/values/isUuid.ts';
import type { LogSentence } from '#core/values/serviceResult.ts';
import { type BusinessLinkTarget, buildBusinessLinkPath } from '#shell/links/businessLinkRoutes.ts';
import type { DeepLinkAction } from '#shell/links/deepLink.ts';
import { findWorkspaceChannel } from '../joined/workspaceChannels.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { canViewChannel } from '../rules/channelAccess.ts';
import { getCommunityAccess } from '../rules/communityPermissions.ts';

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

interface Obstacle {
  readonly allowed: false;
  /** `pushFailure` has words for it. */
  readonly code: string;
  readonly reason: LogSentence;
}

type CommunityLink = Extract<DeepLinkAction, { communityId: string }>;

/** Decides whether somebody may go where a link leads. */
export const deepLinkDestinationGate = {
  validate: (link: DeepLinkAction, context: GateContext): { readonly allowed: true } | Obstacle =>
    findObstacle(link, context) ?? { allowed: true },
};

const obstacle = (code: string, reason: string): Obstacle => ({ allowed: false, code, reason });
const invalid = (link: string) => obstacle('MISSING_TARGET', `This ${link} link is invalid.`);

function findObstacle(link: DeepLinkAction, context: GateContext): Obstacle | undefined {
  if (!isDeepLinkKindEnabled(link.type))
    return obstacle('DESTINATION_NOT_INCLUDED', 'This destination is not included in Corvela V1 Core.');
  switch (link.type) {
    case 'authCallback':
    case 'authOpen':
    case 'sessionContinue':
    case 'passwordRecovery':
    case 'emailVerification':
    case 'invite':
      return undefined;
  }
  if (!context.currentUserId) return obstacle('AUTH_REQUIRED', 'Sign in before opening this notification.');
  switch (link.type) {
    case 'friends':
    case 'businessTeam':
    case 'clips':
    case 'event':
    case 'publicPost':
      return undefined;
    case 'business':
      return isBusinessTarget(link.target) ? undefined : invalid('Business');
    case 'directMessage':
      return link.conversationId ? undefined : invalid('direct message');
    case 'liveNow':
      return link.liveSessionId ? undefined : invalid('live stream');
    case 'profile':
      return link.username ? undefined : invalid('profile');
    case 'profileUser':
      return isUuid(link.userId) ? undefined : invalid('profile');
    case 'publicAddress':
      return link.communitySlug ? undefined : invalid('community');
    default:
      return findCommunityObstacle(link, context.currentUserId, context);
  }
}

function findCommunityObstacle(link: CommunityLink, userId: string, context: GateContext): Obstacle | undefined {
  const community = context.communities.find(({ id }) => id === link.communityId);
  if (!community) return obstacle('COMMUNITY_UNAVAILABLE', 'This destination is no longer available.');
  if (!isCommunityKindEnabled(community.kind))
    return obstacle('COMMUNITY_KIND_NOT_INCLUDED', 'This community type is not included in Corvela V1 Core.');
  const access = getCommunityAccess(userId, community);
  const { isMember, canViewPublicContent } = access;
  if (!isMember && !canViewPublicContent)
    return obstacle('COMMUNITY_PRIVATE', 'This destination is private or no longer accessible.');
  const { type } = link;
  if (type === 'radio')
    return community.kind === 'radio'
      ? undefined
      : obstacle('COMMUNITY_UNAVAILABLE', 'This Radio session is no longer available.');
  if (type === 'podcast') {
    return community.kind === 'podcast'
      ? undefined
      : obstacle('COMMUNITY_UNAVAILABLE', 'This Podcast episode is no longer available.');
  }
  if (type !== 'community' && !isMember)
    return obstacle('MEETING_MEMBERS_ONLY', 'Join this community before opening its meeting.');

  const { channelId } = link;
  if (!channelId) return undefined;
  const channel = findWorkspaceChannel(community, channelId);
  if (!channel || !isChannelTypeEnabled(channel.type) || !canViewChannel(access, channel)) {
    return !isMember && channel?.isPrivate
      ? obstacle('NON_MEMBER_PRIVATE', 'This channel is private or no longer accessible.')
      : obstacle('CHANNEL_UNAVAILABLE', 'This channel is private, outside V1 Core, or no longer accessible.');
  }
  const message = 'messageId' in link && link.messageId && context.findMessage(channelId, link.messageId);
  if (!message) return undefined;
  if (message.deletedAt) return obstacle('MESSAGE_UNAVAILABLE', 'This message is no longer available.');
  const isBlocked = context.blockedUserIds.includes(message.authorId);
  return isBlocked
    ? obstacle('BLOCKED_AUTHOR', 'This message is unavailable because the author is blocked.')
    : undefined;
}

function isBusinessTarget(target: BusinessLinkTarget): boolean {
  try {
    buildBusinessLinkPath(target);
    return true;
  } catch {
    return false;
  }
}
