import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import type { CommunityKind } from '../records/communityKind.ts';
import type { CommunityRoleRecord } from '../records/roleRecord.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { type CommunityPermissionKey, getPermissionKeys } from './communityPermissionCatalog.ts';

export const getRoleLevel = (role: Pick<CommunityRoleRecord, 'level'>): number => role.level;

export const isOwnerRole = (role: CommunityRoleRecord): boolean => role.systemKey === 'owner';

/** What people hold who were given no role. */
export const findMemberRole = (roles: readonly CommunityRoleRecord[]): CommunityRoleRecord | undefined =>
  roles.find(role => role.systemKey === 'member') ?? roles.find(role => role.isDefault);

/** The roles that a member holds, the highest first. Ids that the community doesn't know count for nothing. */
export function getMemberRoles(
  member: Pick<WorkspaceMember, 'roleId' | 'roleIds'>,
  community: Pick<WorkspaceCommunity, 'roles'>,
): readonly CommunityRoleRecord[] {
  const ids = new Set([member.roleId, ...(member.roleIds ?? [])]);
  const held = community.roles.filter(role => ids.has(role.id));
  if (held.length) return held.sort((one, other) => getRoleLevel(other) - getRoleLevel(one));
  const fallback = findMemberRole(community.roles);
  return fallback ? [fallback] : [];
}

/** What a role grants in a community of this kind. */
export const getRolePermissionKeys = (
  role: Pick<CommunityRoleRecord, 'capabilities'>,
  kind: CommunityKind,
): readonly CommunityPermissionKey[] => getPermissionKeys(kind).filter(key => role.capabilities.includes(key));
