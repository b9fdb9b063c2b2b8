import { noBackend, readOwnId, type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { firstRow } from '../backend/firstRow.ts';
import { forgetMembership } from '../backend/forgetMembership.ts';
import type { CommunityVisibility } from '../records/communityRecord.ts';

/** What somebody sees before they join. */
export interface CommunityEntrance {
  readonly id: string;
  readonly name: string;
  readonly description: string | null;
  /** An image's address or a short text. */
  readonly icon: string;
  readonly bannerUrl?: string | undefined;
  readonly visibility: CommunityVisibility;
  /** Undefined where visitors don't see the members. */
  readonly memberCount?: number | undefined;
  /** The version that has to be accepted; null where nothing has. */
  readonly rulesVersion: string | null;
  /** Somebody there decides who gets in. */
  readonly isByRequest: boolean;
}

type JoinStatus = 'joined' | 'already_member';

/** What the backend's refusals say, and what people are told. The first that fits counts. */
const refusals = [
  ['AUTH_REQUIRED', 'AUTH_REQUIRED', 'Sign in before joining a community.'],
  ['PRIVATE_COMMUNITY_INVITE_REQUIRED', 'JOIN_NOT_ALLOWED', 'Private communities require an invite or approval.'],
  ['JOIN_REQUEST_REQUIRED', 'REQUEST_REQUIRED', 'Ask to join this community.'],
  ['JOIN_BANNED', 'JOIN_NOT_ALLOWED', 'You cannot join this community.'],
  ['JOIN_BLOCKED', 'JOIN_NOT_ALLOWED', 'This community cannot be joined while a blocking relationship is active.'],
  ['COMMUNITY_NOT_FOUND', 'JOIN_NOT_ALLOWED', 'This community is unavailable.'],
  ['DEFAULT_ROLE_MISSING', 'JOIN_FAILED', 'This community is not ready to accept members.'],
  [
    'RULES_ACCEPTANCE_REQUIRED',
    'RULES_ACCEPTANCE_REQUIRED',
    'Review and accept the current community rules before joining.',
  ],
] as const;

export function createCommunityMembershipService(backend: ServiceBackend) {
  const { getClient, isDemo } = backend;
  return {
    async readEntrance(communityId: string): Promise<ServiceResult<CommunityEntrance>> {
      const client = getClient();
      if (!client) return noBackend();
      const columns =
        'id, name, description, icon_url, banner_url, visibility, rules_enabled, rules_version, discovery_listed, discovery_join_policy';
      const [{ data, error }, { count }] = await Promise.all([
        client.from('communities').select(columns).eq('id', communityId).maybeSingle(),
        client.from('community_members').select('id', { count: 'exact', head: true }).eq('community_id', communityId),
      ]);
      if (error) return failure('ENTRANCE_LOAD_FAILED', 'This community could not be loaded.');
      if (!data) return failure('COMMUNITY_NOT_FOUND', 'This community is unavailable.');
      const { id, name, description, visibility } = data;
      const entrance: CommunityEntrance = {
        ...{ id, name, description, visibility },
        icon: data.icon_url ?? '',
        bannerUrl: data.banner_url ?? undefined,
        memberCount: count || undefined,
        rulesVersion: data.rules_enabled ? (data.rules_version ?? '1') : null,
        isByRequest: data.discovery_listed && data.discovery_join_policy === 'request',
      };
      return { ok: true, data: entrance };
    },

    async joinCommunity(
      communityId: string,
      acceptedRulesVersion: string | null = null,
    ): Promise<ServiceResult<JoinStatus>> {
      const client = getClient();
      if (!client) return noBackend();
      const { data, error } = await client.rpc('join_public_community', {
        target_community_id: communityId,
        accepted_rules_version: acceptedRulesVersion,
      });
      const row = firstRow<{ join_status: JoinStatus }>(data);
      if (error || !row) {
        const [, code, message] = refusals.find(([sign]) => error?.message.includes(sign)) ?? [];
        return failure(code ?? 'JOIN_FAILED', message ?? 'Could not join this community.');
      }
      forgetMembership(backend, communityId);
      return { ok: true, data: row.join_status };
    },

    /** Owners hand their community over first. */
    async leaveCommunity(communityId: string): Promise<ServiceResult> {
      if (isDemo) return { ok: true, data: undefined };
      const client = getClient();
      if (!client) return noBackend();
      const userId = await readOwnId(client);
      if (!userId) return failure('AUTH_REQUIRED', 'Sign in before leaving a community.');
      const own = { community_id: communityId, user_id: userId };
      const { data, error } = await client.from('community_members').delete().match(own).select('id');
      if (error) return failure('LEAVE_FAILED', 'Could not leave this community.');
      if (!data.length) return failure('LEAVE_NOT_ALLOWED', 'Transfer ownership before leaving this community.');
      forgetMembership(backend, communityId);
      return { ok: true, data: undefined };
    },
  };
}

export const communityMembershipService = createCommunityMembershipService(serviceBackend);
