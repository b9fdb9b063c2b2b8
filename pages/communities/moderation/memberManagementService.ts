import { ask } from '#core/backend/ask.ts';
import { serverClock } from '#core/backend/serverClock.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { createListeners } from '#core/state/listeners.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { forgetMembership } from '../backend/forgetMembership.ts';
import type { ModerationAction } from '../rules/roleHierarchy.ts';

export interface MemberModerationRequest {
  readonly communityId: string;
  readonly userId: string;
  readonly action: ModerationAction | 'unban' | 'untimeout';
  /** Kept in the log of the community. */
  readonly reason: string;
  /** Only for a time-out. */
  readonly minutes?: number | undefined;
}

/** Something that still holds for a member, or for somebody who was one. */
export interface MemberModerationState {
  readonly type: 'ban' | 'timeout';
  readonly userId: string;
  readonly displayName: string;
  readonly reason: string;
  /** Null for a ban. */
  readonly expiresAt: string | null;
  readonly createdAt: string;
}

interface RestrictionRow {
  record_type: MemberModerationState['type'];
  user_id: string;
  display_name: string;
  reason: string;
  expires_at: string | null;
  created_at: string;
}

export const shortestReason = 3;
export const longestReason = 500;
const refusals = {
  moderate: failure('MEMBER_MODERATION_FAILED', 'The moderation action could not be completed.'),
  list: failure('MEMBER_MODERATION_FAILED', 'Member restrictions could not be loaded.'),
};

/** The backend decides who may restrict whom, and writes it down. */
export function createMemberManagementService(backend: ServiceBackend) {
  const { getClient } = backend;
  const changes = createListeners<string>();
  return {
    async moderateMember(request: MemberModerationRequest): Promise<ServiceResult> {
      const { communityId, userId, action, reason, minutes = 60 } = request;
      const restriction = {
        target_community_id: communityId,
        target_user_id: userId,
        moderation_action: action,
        moderation_reason: reason.trim(),
        timeout_minutes: action === 'timeout' ? minutes : null,
      };
      const answer = await ask(
        getClient,
        client => client.rpc('moderate_community_member', restriction),
        refusals.moderate,
        reply => reply,
      );
      if (answer.ok) {
        forgetMembership(backend, communityId);
        changes.tell(communityId);
      }
      // The backend knows this refusal by several names.
      else if (/PERMISSION_DENIED|ROLE_HIERARCHY/.test(answer.error.code)) return failure('PERMISSION_DENIED');
      return answer;
    },

    /** What still holds, whatever else the backend may name. */
    listModerationStates(communityId: string): Promise<ServiceResult<readonly MemberModerationState[]>> {
      const community = { target_community_id: communityId };
      return ask(
        getClient,
        client => client.rpc('list_community_moderation_states', community),
        refusals.list,
        (rows: RestrictionRow[] | null) => (rows ?? []).map(toRestriction).filter(isLasting),
      );
    },

    /** Tells in which community the person has just restricted somebody, or lifted it. */
    subscribe: changes.add,
  };
}

export type MemberManagementService = ReturnType<typeof createMemberManagementService>;

export const memberManagementService: MemberManagementService = createMemberManagementService(serviceBackend);

const isLasting = ({ expiresAt }: MemberModerationState) =>
  expiresAt === null || Date.parse(expiresAt) > serverClock.now();

const toRestriction = (row: RestrictionRow): MemberModerationState => ({
  type: row.record_type,
  userId: row.user_id,
  displayName: row.display_name,
  reason: row.reason,
  expiresAt: row.expires_at,
  createdAt: row.created_at,
});
