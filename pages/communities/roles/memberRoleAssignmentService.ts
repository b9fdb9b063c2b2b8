import { ask } from '#core/backend/ask.ts';
import { firstRow } from '#core/backend/firstRow.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { cutText } from '#core/values/cutText.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { forgetMembership } from '../backend/forgetMembership.ts';
import { followMemberRoles, type MemberRolesChange } from '../joined/followMemberRoles.ts';
import type { CommunityRoleRecord } from '../records/roleRecord.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import type { CommunityAccess } from '../rules/communityPermissions.ts';
import { getMemberRoles, isOwnerRole } from '../rules/memberRoles.ts';
import { canAssignRole, canManageRole } from '../rules/roleHierarchy.ts';
import { keepOthersChoices } from './management/keepOthersChoices.ts';
import { refuseAssignment } from './management/refuseAssignment.ts';
import { validateDelegation } from './roleDraft.ts';

interface Assignment {
  community: WorkspaceCommunity;
  /** Of whoever gives the roles. */
  access: CommunityAccess;
  member: WorkspaceMember;
}
interface SavedRoles {
  primary_role_id: string;
  role_ids: string[];
}
type AssignmentAnswer = Promise<ServiceResult<WorkspaceMember>>;

export function createMemberRoleAssignmentService(backend: ServiceBackend) {
  const { getClient } = backend;

  /** Gives a member these roles and no others; the highest is the main one. */
  async function setRoles({
    community,
    access,
    member,
    roles,
    reason,
  }: Assignment & { roles: readonly CommunityRoleRecord[]; reason?: string }): AssignmentAnswer {
    if (member.userId === access.userId) return refuseAssignment('SELF_ROLE_CHANGE_FORBIDDEN');
    if (!roles.length || member.userId === community.ownerId) return refuseAssignment('OWNER_ROLE_TRANSFER_REQUIRED');
    const concerned = [...getMemberRoles(member, community), ...roles];
    if (roles.some(isOwnerRole) || !concerned.every(role => canManageRole(access, role))) {
      return refuseAssignment('ROLE_HIERARCHY_DENIED');
    }
    const capabilities = roles.flatMap(role => role.capabilities);
    const refusal = validateDelegation(community.kind, access, capabilities);
    if (refusal) return refusal;
    // The backend takes all of them together, and a colleague may just have taken one away.
    const stored = await ask(
      getClient,
      client =>
        client.from('community_member_roles').select<string, { role_id: string }>('role_id').eq('member_id', member.id),
      refuseAssignment('ROLE_ASSIGNMENT_FAILED'),
    );
    if (!stored.ok) return stored;
    const before = getMemberRoles(member, community).map(({ id }) => id);
    const held = stored.data.length ? stored.data.map(row => row.role_id) : before;
    const wanted = roles.map(({ id }) => id);
    const change = {
      target_community_id: community.id,
      target_member_id: member.id,
      target_role_ids: keepOthersChoices(held, before, wanted),
      change_reason: cutText(reason?.trim() || `Updated roles for ${member.displayName}`, 300),
    };
    const saved = await ask(
      getClient,
      client => client.rpc('set_community_member_roles', change),
      refuseAssignment('ROLE_ASSIGNMENT_FAILED'),
      (reply: SavedRoles | SavedRoles[] | null) => firstRow(reply),
    );
    if (!saved.ok) return saved;
    forgetMembership(backend, community.id);
    return { ok: true, data: { ...member, roleId: saved.data.primary_role_id, roleIds: saved.data.role_ids } };
  }

  return {
    setRoles,

    async assignRole({ role, ...assignment }: Assignment & { role: CommunityRoleRecord }): AssignmentAnswer {
      const { community, access, member } = assignment;
      if (!canAssignRole(access, community, member, role)) return refuseAssignment('ROLE_HIERARCHY_DENIED');
      return setRoles({ ...assignment, roles: [role] });
    },

    /** Tells of members whose roles somebody has changed; the answer ends it. */
    subscribe(communityId: string, listener: (change: MemberRolesChange) => void): () => void {
      const client = getClient();
      return client ? followMemberRoles(client, communityId, listener) : () => {};
    },
  };
}

export const memberRoleAssignmentService = createMemberRoleAssignmentService(serviceBackend);
