import { noBackend, type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { forgetMembership } from '../backend/forgetMembership.ts';
import type { ModerationAction } from '../rules/roleHierarchy.ts';

interface ModerationRequest {
  readonly communityId: string;
  readonly userId: string;
  readonly action: ModerationAction | 'unban' | 'untimeout';
  /** Kept in the log of the community. */
  readonly reason: string;
  /** Only for a time-out. */
  readonly minutes?: number | undefined;
}

/** Something that still holds for a member, or for somebody who was one. */
export interface MemberRestriction {
  readonly type: 'ban' | 'timeout';
  readonly userId: string;
  readonly displayName: string;
  readonly reason: string;
  /** Null for a ban. */
  readonly expiresAt: string | null;
  readonly createdAt: string;
}

interface RestrictionRow {
  record_type: MemberRestriction['type'];
  user_id: string;
  display_name: string;
  reason: string;
  expires_at: string | null;
  created_at: string;
}

export const shortestReason = 3;
export const longestReason = 500;
const denied = /PERMISSION_DENIED|ROLE_HIERARCHY/;

/** The backend decides who may restrict whom, and writes it down. */
export function createMemberManagementService(backend: ServiceBackend) {
  const { getClient } = backend;
  return {
    async moderateMember(request: ModerationRequest): Promise<ServiceResult> {
      const { communityId, userId, action, reason, minutes = 60 } = request;
      const client = getClient();
      if (!client) return noBackend();
      const { data, error } = await client.rpc('moderate_community_member', {
        target_community_id: communityId,
        target_user_id: userId,
        moderation_action: action,
        moderation_reason: reason.trim(),
        timeout_minutes: action === 'timeout' ? minutes : null,
      });
      if (isRecord(data) && !error) {
        forgetMembership(backend, communityId);
        return { ok: true, data: undefined };
      }
      return error && denied.test(error.message)
        ? failure('PERMISSION_DENIED', 'You cannot manage this member.')
        : failure('MEMBER_MODERATION_FAILED', 'The moderation action could not be completed.');
    },

    async listModerationStates(communityId: string): Promise<ServiceResult<readonly MemberRestriction[]>> {
      const client = getClient();
      if (!client) return noBackend();
      const { data, error } = await client.rpc('list_community_moderation_states', {
        target_community_id: communityId,
      });
      if (!error) return { ok: true, data: ((data ?? []) as RestrictionRow[]).map(toRestriction) };
      return denied.test(error.message)
        ? failure('PERMISSION_DENIED', 'You do not have permission to inspect member restrictions.')
        : failure('MEMBER_MODERATION_FAILED', 'Member restrictions could not be loaded.');
    },
  };
}

export const memberManagementService = createMemberManagementService(serviceBackend);

const toRestriction = (row: RestrictionRow): MemberRestriction => ({
  type: row.record_type,
  userId: row.user_id,
  displayName: row.display_name,
  reason: row.reason,
  expiresAt: row.expires_at,
  createdAt: row.created_at,
});
