import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import type { CommunityRoleRecord } from '../records/roleRecord.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { type CommunityAccess, hasCommunityPermission } from './communityPermissions.ts';
import { getMemberRoles, getRoleLevel, isOwnerRole } from './memberRoles.ts';

/** People manage only what stands below this level. */
export const getRoleCeiling = (access: CommunityAccess): number =>
  access.isOwner ? 101 : access.role ? getRoleLevel(access.role) : 0;

export const canManageRole = (access: CommunityAccess, role: CommunityRoleRecord): boolean =>
  hasCommunityPermission(access, 'manageRoles') && !isOwnerRole(role) && getRoleLevel(role) < getRoleCeiling(access);

/** Nobody changes their own roles, and the owner's change hands only with the community. */
export const canAssignRole = (
  access: CommunityAccess,
  community: WorkspaceCommunity,
  member: WorkspaceMember,
  role: CommunityRoleRecord,
): boolean =>
  member.userId !== access.userId &&
  member.userId !== community.ownerId &&
  [role, ...getMemberRoles(member, community)].every(one => canManageRole(access, one));

export const canDeleteRole = (
  access: CommunityAccess,
  community: WorkspaceCommunity,
  role: CommunityRoleRecord,
): boolean =>
  canManageRole(access, role) &&
  role.systemKey === null &&
  !role.isDefault &&
  !community.members.some(member => member.roleId === role.id || member.roleIds?.includes(role.id));

export type ModerationAction = 'timeout' | 'kick' | 'ban';

export function canModerateMember(
  access: CommunityAccess,
  community: WorkspaceCommunity,
  member: WorkspaceMember,
  action: ModerationAction,
): boolean {
  const isEntitled =
    hasCommunityPermission(access, 'manageMembers') ||
    (action === 'timeout' && hasCommunityPermission(access, 'moderateMessages'));
  const [highest] = getMemberRoles(member, community);
  return (
    isEntitled &&
    member.userId !== access.userId &&
    member.userId !== community.ownerId &&
    (!highest || getRoleLevel(highest) < getRoleCeiling(access))
  );
}
