import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { isUuid } from '#core/values/isUuid.ts';
import type { CommunityVisibility } from '../records/communityRecord.ts';
import { defaultTextSettings, type TextCommunitySettings } from '../records/communityTypeSettings.ts';
import type { CommunityRoleRecord } from '../records/roleRecord.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { type CommunityPermissionKey, getPermissionKeys } from './communityPermissionCatalog.ts';
import { getMemberRoles, getRolePermissionKeys } from './memberRoles.ts';

/**
 * What one person may see and do in one community. It decides what screens offer; the backend decides what happens.
 */
export interface CommunityAccess {
  readonly userId: string;
  readonly status: 'owner' | 'admin' | 'moderator' | 'member' | 'visitor';
  readonly isOwner: boolean;
  /** The owner as well. */
  readonly isAdmin: boolean;
  /** Everybody who looks after people or messages, the owner as well. */
  readonly isModerator: boolean;
  readonly isMember: boolean;
  readonly isVisitor: boolean;
  readonly canJoin: boolean;
  /** Somebody there decides who gets in, unless people bring an invitation. */
  readonly isByRequest: boolean;
  readonly canLeave: boolean;
  /** Whether even visitors may read the public channels. */
  readonly canViewPublicContent: boolean;
  readonly canViewMemberList: boolean;
  readonly canOpenAdminPanel: boolean;
  readonly canOpenModeratorPanel: boolean;
  readonly permissions: readonly CommunityPermissionKey[];
  /** The highest role. Visitors have none. */
  readonly role: CommunityRoleRecord | undefined;
  readonly visibility: CommunityVisibility;
  /** What the community allows everybody in its channels. Communities of other kinds have no say in it. */
  readonly typeSettings: TextCommunitySettings;
}

const adminKeys: readonly CommunityPermissionKey[] = ['manageCommunity', 'manageChannels', 'manageRoles'];
const moderatorKeys: readonly CommunityPermissionKey[] = ['manageMembers', 'moderateMessages'];

type AccessCommunity = Pick<
  WorkspaceCommunity,
  | 'kind'
  | 'ownerId'
  | 'currentUserMembershipUserId'
  | 'visibility'
  | 'publicReadEnabled'
  | 'discoveryJoinPolicy'
  | 'typeSettings'
  | 'roles'
  | 'members'
>;

export function getCommunityAccess(userId: string, community: AccessCommunity): CommunityAccess {
  const { kind, visibility, typeSettings } = community;
  const isOwner = community.ownerId === userId;
  const entry = community.members.find(member => member.userId === userId);
  const isMember = isOwner || community.currentUserMembershipUserId === userId || entry !== undefined;
  const roles = isMember ? getMemberRoles(entry ?? { roleId: '' }, community) : [];
  const held = new Set(roles.flatMap(role => getRolePermissionKeys(role, kind)));
  const permissions = isOwner ? getPermissionKeys(kind) : [...held];
  const isAdmin = isOwner || adminKeys.some(key => held.has(key));
  const isModerator = isOwner || moderatorKeys.some(key => held.has(key));
  const canViewPublicContent = visibility === 'public' && community.publicReadEnabled;
  function findStatus(): CommunityAccess['status'] {
    if (isOwner) return 'owner';
    if (isAdmin) return 'admin';
    if (isModerator) return 'moderator';
    return isMember ? 'member' : 'visitor';
  }
  return {
    userId,
    status: findStatus(),
    isOwner,
    isAdmin,
    isModerator,
    isMember,
    isVisitor: !isMember,
    canJoin: !isMember && visibility === 'public',
    isByRequest: visibility === 'public' && community.discoveryJoinPolicy === 'request',
    canLeave: isMember && !isOwner,
    canViewPublicContent,
    canViewMemberList: isMember || canViewPublicContent,
    canOpenAdminPanel: isAdmin,
    canOpenModeratorPanel: isModerator,
    permissions,
    role: roles[0],
    visibility,
    typeSettings: typeSettings?.kind === 'text' ? typeSettings : defaultTextSettings,
  };
}

export const hasCommunityPermission = (access: CommunityAccess, key: CommunityPermissionKey): boolean =>
  access.permissions.includes(key);

export const canManageCommunityChannels = (access: CommunityAccess): boolean =>
  hasCommunityPermission(access, 'manageChannels');

/** The panel behind the button of a community's header. */
export function resolveCommunityDestination(access: CommunityAccess): 'admin' | 'moderator' | 'member' | 'visitor' {
  if (access.canOpenAdminPanel) return 'admin';
  if (access.canOpenModeratorPanel) return 'moderator';
  return access.isMember ? 'member' : 'visitor';
}

/** Whether an entry is a membership that the backend keeps, not one that this page made up. */
export const isConfirmedCommunityMember = (member: Pick<WorkspaceMember, 'id'>): boolean => isUuid(member.id);
