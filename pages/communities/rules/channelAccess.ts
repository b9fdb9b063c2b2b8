import type { WorkspaceChannel } from '../records/workspaceCommunity.ts';
import { type CommunityAccess, hasCommunityPermission } from './communityAccess.ts';
import type { CommunityPermissionKey } from './permissionCatalogue.ts';

/** What lets a member in, by kind of community. */
const viewKeys: readonly CommunityPermissionKey[] = ['viewChannel', 'viewRadioContent', 'viewPodcastContent'];

/** The backend lists private channels only to those who may read them, so a member sees all that were listed. */
export function canViewChannel(
  access: CommunityAccess,
  channel: Pick<WorkspaceChannel, 'isPrivate' | 'publicReadEnabled'>,
): boolean {
  if (access.isMember) return viewKeys.some(key => hasCommunityPermission(access, key));
  return access.canViewPublicContent && !channel.isPrivate && channel.publicReadEnabled;
}

/** Why somebody can't write; each is a key of the channel texts. */
export type ChannelSendBlockReason = 'sendJoinFirst' | 'sendInForumPost' | 'sendAnnouncementsOnly' | 'sendNotAllowed';

type SendChannel = Pick<WorkspaceChannel, 'type' | 'isPrivate' | 'publicReadEnabled' | 'ownRights'>;

/** Undefined where the person may write. A forum is written to only in its posts: ask for those as a text channel. */
export function getChannelSendBlockReason(
  access: CommunityAccess,
  channel: SendChannel,
): ChannelSendBlockReason | undefined {
  const has = (key: CommunityPermissionKey) =>
    access.isOwner || (channel.ownRights?.[key] ?? hasCommunityPermission(access, key));
  if (!access.isMember) return 'sendJoinFirst';
  if (!canViewChannel(access, channel) || !has('sendMessages')) return 'sendNotAllowed';
  if (channel.type === 'forum') return 'sendInForumPost';
  if (channel.type === 'announcement' && !has('manageChannels') && !has('moderateMessages')) {
    return 'sendAnnouncementsOnly';
  }
  return undefined;
}

export const canSendInChannel = (access: CommunityAccess, channel: SendChannel): boolean =>
  getChannelSendBlockReason(access, channel) === undefined;
