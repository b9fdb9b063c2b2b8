import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import type { CommunityAccess } from '../../rules/communityPermissions.ts';
import { getMemberRoles } from '../../rules/memberRoles.ts';
import { canManageRole } from '../../rules/roleHierarchy.ts';

/** The code of what keeps somebody from changing a member's roles; undefined when nothing does. */
export function refuseMember(community: WorkspaceCommunity, access: CommunityAccess, member: WorkspaceMember) {
  if (member.userId === access.userId) return 'SELF_ROLE_CHANGE_FORBIDDEN';
  if (member.userId === community.ownerId) return 'OWNER_ROLE_TRANSFER_REQUIRED';
  const isBelow = getMemberRoles(member, community).every(role => canManageRole(access, role));
  return isBelow ? undefined : 'ROLE_HIERARCHY_DENIED';
}
