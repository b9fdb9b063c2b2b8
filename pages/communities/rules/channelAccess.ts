import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import type { CommunityRoleRecord } from '../records/roleRecord.ts';
import type { WorkspaceChannel, WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import type { CommunityPermissionKey } from './communityPermissionCatalog.ts';
import { type CommunityAccess, hasCommunityPermission } from './communityPermissions.ts';
import { findMemberRole, getMemberRoles } from './memberRoles.ts';

type ViewedChannel = Pick<WorkspaceChannel, 'isPrivate' | 'publicReadEnabled' | 'ownRights'>;

/** Stations and podcasts have one channel, in which their listeners talk. What it takes there has names of its own. */
const amongListeners: { readonly [Key in CommunityPermissionKey]?: readonly CommunityPermissionKey[] } = {
  viewChannel: ['viewRadioContent', 'viewPodcastContent'],
  sendMessages: ['listenRadio', 'commentOnPodcasts'],
  addReactions: ['listenRadio', 'reactToPodcasts'],
  moderateMessages: ['moderateRadioComments', 'moderatePodcastComments'],
};

/** What was said of a single channel comes before what holds in the community. */
function holds(access: CommunityAccess, { ownRights }: ViewedChannel, key: CommunityPermissionKey): boolean {
  const isHeld = [key, ...(amongListeners[key] ?? [])].some(one => hasCommunityPermission(access, one));
  return access.isOwner || (ownRights?.[key] ?? isHeld);
}

/** Whether somebody may take away what others have written there. */
export const canModerateChannel = (access: CommunityAccess, channel: ViewedChannel): boolean =>
  holds(access, channel, 'moderateMessages');

/** The backend lists private channels only to those who may read them, so a member sees all that were listed. */
export function canViewChannel(access: CommunityAccess, channel: ViewedChannel): boolean {
  if (access.isMember) return holds(access, channel, 'viewChannel');
  return access.canViewPublicContent && !channel.isPrivate && channel.publicReadEnabled;
}

type SeenChannel = Pick<WorkspaceChannel, 'isPrivate' | 'seenBy'>;

/** Whether somebody with these roles finds it; one that does is enough. */
function isSeenBy(held: readonly CommunityRoleRecord[], { isPrivate, seenBy }: SeenChannel): boolean {
  const says = held.map(({ id }) => seenBy?.[id]);
  if (says.includes(true)) return true;
  if (says.includes(false)) return false;
  const keys = isPrivate ? ['manageChannels'] : ['viewChannel', ...(amongListeners.viewChannel ?? [])];
  return held.some(({ capabilities }) => capabilities.some(key => keys.includes(key)));
}

/** Whether somebody who has just joined wouldn't find it. */
export function isClosedChannel(channel: SeenChannel, { roles }: Pick<WorkspaceCommunity, 'roles'>): boolean {
  const newcomer = findMemberRole(roles);
  return channel.isPrivate || (newcomer !== undefined && !isSeenBy([newcomer], channel));
}

/** Whether strangers read there as well. */
export const isOpenToAll = (
  channel: SeenChannel & Pick<WorkspaceChannel, 'publicReadEnabled'>,
  community: Pick<WorkspaceCommunity, 'roles' | 'visibility' | 'publicReadEnabled'>,
): boolean =>
  community.visibility === 'public' &&
  community.publicReadEnabled &&
  channel.publicReadEnabled &&
  !isClosedChannel(channel, community);

/** Whether another member reads there. */
export const isSeenByMember = (
  member: WorkspaceMember,
  channel: SeenChannel,
  community: Pick<WorkspaceCommunity, 'ownerId' | 'roles'>,
): boolean => member.userId === community.ownerId || isSeenBy(getMemberRoles(member, community), channel);

/** Why somebody can't write; each is a key of the channel texts. */
type ChannelSendBlockReason = 'sendJoinFirst' | 'sendInForumPost' | 'sendAnnouncementsOnly' | 'sendNotAllowed';

/** What one person may do in one channel. Whatever offers, does or sends something there asks for it. */
export interface ChannelRights {
  readonly canSee: boolean;
  /** Undefined where the person may write into the channel itself. */
  readonly sendBlockReason: ChannelSendBlockReason | undefined;
  /** In threads, and in the posts of a forum, which is written to only there. */
  readonly canAnswer: boolean;
  readonly canReact: boolean;
  readonly canAttach: boolean;
  /** So many characters fit into one text. */
  readonly longestText: number;
}

export function getChannelRights(
  access: CommunityAccess,
  channel: ViewedChannel & Pick<WorkspaceChannel, 'type'>,
): ChannelRights {
  const { isMember, typeSettings } = access;
  const has = (key: CommunityPermissionKey) => holds(access, channel, key);
  const canSee = canViewChannel(access, channel);
  const isHeard = isMember && canSee && has('sendMessages');
  const canAnswer = isHeard && (channel.type !== 'announcement' || has('manageChannels') || has('moderateMessages'));
  const findBlockReason = () => {
    if (!isMember) return 'sendJoinFirst';
    if (!isHeard) return 'sendNotAllowed';
    if (channel.type === 'forum') return 'sendInForumPost';
    return canAnswer ? undefined : 'sendAnnouncementsOnly';
  };
  return {
    canSee,
    sendBlockReason: findBlockReason(),
    canAnswer,
    canReact: isMember && canSee && has('addReactions') && typeSettings.reactionsEnabled,
    canAttach: canAnswer && has('uploadAttachments') && typeSettings.attachmentsEnabled,
    longestText: typeSettings.maxMessageLength,
  };
}

/** What one person may do in one voice channel. */
export interface VoiceRights {
  readonly canJoin: boolean;
  /** And show a screen. Whoever is inside asks the room itself. */
  readonly canSpeak: boolean;
  readonly canMute: boolean;
  readonly canRemove: boolean;
  readonly canStopShares: boolean;
}

export function getVoiceRights(access: CommunityAccess, channel: ViewedChannel): VoiceRights {
  const isThere = access.isMember && canViewChannel(access, channel);
  const has = (key: CommunityPermissionKey) => isThere && holds(access, channel, key);
  const isHost = has('manageVoiceRoom');
  return {
    canJoin: has('joinVoice'),
    canSpeak: has('speakInVoice'),
    canMute: isHost || has('muteMembers'),
    canRemove: isHost || has('removeFromVoice'),
    canStopShares: isHost,
  };
}
