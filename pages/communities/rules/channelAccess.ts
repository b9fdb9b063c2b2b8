import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import type { WorkspaceChannel, WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { type CommunityAccess, hasCommunityPermission } from './communityAccess.ts';
import { findMemberRole, getMemberRoles, getRolePermissionKeys } from './memberRoles.ts';
import type { CommunityPermissionKey } from './permissionCatalogue.ts';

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

type Places = Pick<WorkspaceCommunity, 'kind' | 'ownerId' | 'roles'>;
type SeenChannel = Pick<WorkspaceChannel, 'isPrivate' | 'seenBy'>;

/** Whether somebody who has just joined wouldn't find it. */
export function isClosedChannel({ isPrivate, seenBy }: SeenChannel, { roles }: Pick<Places, 'roles'>): boolean {
  const newcomer = findMemberRole(roles);
  return isPrivate || (newcomer !== undefined && seenBy?.[newcomer.id] === false);
}

/** Whether another member reads there. */
export function isSeenByMember(member: WorkspaceMember, { isPrivate, seenBy }: SeenChannel, places: Places): boolean {
  const held = getMemberRoles(member, places);
  const says = held.map(({ id }) => seenBy?.[id]);
  if (member.userId === places.ownerId || says.includes(true)) return true;
  if (says.includes(false)) return false;
  const needed = isPrivate ? 'manageChannels' : 'viewChannel';
  return held.some(role => getRolePermissionKeys(role, places.kind).includes(needed));
}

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
