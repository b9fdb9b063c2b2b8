import type { SupabaseClient } from '@supabase/supabase-js';
import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { uniqueRealtimeSubscription } from '#core/realtime/uniqueRealtimeSubscription.ts';
import { cutText } from '#core/values/cutText.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { firstRow } from '../backend/firstRow.ts';
import { forgetMembership } from '../backend/forgetMembership.ts';
import type { CommunityRoleRecord } from '../records/roleRecord.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import type { CommunityAccess } from '../rules/communityAccess.ts';
import { getMemberRoles, getRoleLevel, isOwnerRole } from '../rules/memberRoles.ts';
import { canAssignRole, canManageRole } from '../rules/roleHierarchy.ts';
import { refuseAssignment } from './management/refuseAssignment.ts';
import { validateDelegation } from './roleDraft.ts';

export interface MemberRolesChange {
  readonly memberId: string;
  readonly roleIds: readonly string[];
  readonly primaryRoleId: string | null;
}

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

/** A change writes several rows of a member: they are read once, when this time has passed without another. */
const settleTime = 80;

export function createMemberRoleAssignmentService(backend: ServiceBackend) {
  const { getClient, isDemo } = backend;

  /** Gives a member these roles and no others; the highest is the main one. */
  async function setRoles({
    community,
    access,
    member,
    roles,
    reason,
  }: Assignment & { roles: readonly CommunityRoleRecord[]; reason?: string }): AssignmentAnswer {
    const [first, ...others] = roles;
    if (member.userId === access.userId) return refuseAssignment('SELF_ROLE_CHANGE_FORBIDDEN');
    if (!first || member.userId === community.ownerId) return refuseAssignment('OWNER_ROLE_TRANSFER_REQUIRED');
    const concerned = [...getMemberRoles(member, community), ...roles];
    if (roles.some(isOwnerRole) || !concerned.every(role => canManageRole(access, role))) {
      return refuseAssignment('ROLE_HIERARCHY_DENIED');
    }
    const capabilities = roles.flatMap(role => role.capabilities);
    const refusal = validateDelegation(community.kind, access, capabilities);
    if (refusal) return refusal;

    if (isDemo) {
      const highest = others.reduce((one, other) => (getRoleLevel(other) > getRoleLevel(one) ? other : one), first);
      return { ok: true, data: { ...member, roleId: highest.id, roleIds: roles.map(role => role.id) } };
    }
    const change = {
      target_community_id: community.id,
      target_member_id: member.id,
      target_role_ids: roles.map(role => role.id),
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
      if (!client) return () => {};
      const timers = new Map<string, ReturnType<typeof setTimeout>>();
      const tell = async (memberId: string) => {
        timers.delete(memberId);
        const change = await readRoles(client, communityId, memberId);
        if (change && isListening) listener(change);
      };
      let isListening = true;
      const leave = uniqueRealtimeSubscription(client, 'community:member-roles', communityId, channel => {
        const changes = {
          event: '*',
          schema: 'public',
          table: 'community_member_roles',
          filter: `community_id=eq.${communityId}`,
        } as const;
        channel.on<{ member_id?: string }>('postgres_changes', changes, change => {
          const { member_id: memberId } = change.eventType === 'DELETE' ? change.old : change.new;
          if (!memberId) return;
          clearTimeout(timers.get(memberId));
          timers.set(
            memberId,
            setTimeout(() => void tell(memberId), settleTime),
          );
        });
      });
      return () => {
        isListening = false;
        for (const timer of timers.values()) clearTimeout(timer);
        leave();
      };
    },
  };
}

export const memberRoleAssignmentService = createMemberRoleAssignmentService(serviceBackend);

/** Nothing when they can't be read: the next change or reload brings them. */
async function readRoles(
  client: SupabaseClient,
  communityId: string,
  memberId: string,
): Promise<MemberRolesChange | undefined> {
  const { data } = await client
    .from('community_member_roles')
    .select('role_id, is_primary')
    .eq('community_id', communityId)
    .eq('member_id', memberId);
  if (!data) return undefined;
  const primary = data.find(row => row.is_primary) ?? data[0];
  return { memberId, roleIds: data.map(row => row.role_id), primaryRoleId: primary?.role_id ?? null };
}
