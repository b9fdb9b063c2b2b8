import type { SupabaseClient } from '@supabase/supabase-js';
import { regionalSafetyService } from '#account/eligibility/regionalSafetyService.ts';
import { ask } from '#core/backend/ask.ts';
import { firstRow } from '#core/backend/firstRow.ts';
import { readOwnId, type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, renameRefusal, type ServiceResult } from '#core/values/serviceResult.ts';
import { forgetMembership } from '../backend/forgetMembership.ts';
import { joinRefusals } from '../backend/joinRefusals.ts';
import { type CommunityKind, isCommunityKind } from '../records/communityKind.ts';
import type { CommunityVisibility } from '../records/communityRecord.ts';

/** What somebody sees before they join. */
export interface CommunityEntrance {
  readonly id: string;
  readonly name: string;
  readonly kind: CommunityKind;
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
interface JoinReply {
  join_status: JoinStatus;
}

const refusals = {
  load: failure('ENTRANCE_LOAD_FAILED', 'This community could not be loaded.'),
  missing: failure('COMMUNITY_NOT_FOUND', 'This community is unavailable.'),
  join: failure('JOIN_FAILED', 'Could not join this community.'),
  leave: failure('LEAVE_FAILED', 'Could not leave this community.'),
  owner: failure('LEAVE_NOT_ALLOWED', 'Transfer ownership before leaving this community.'),
};

export function createCommunityMembershipService(backend: ServiceBackend) {
  const { getClient } = backend;
  return {
    async readEntrance(communityId: string): Promise<ServiceResult<CommunityEntrance>> {
      const columns =
        'id, name, kind, description, icon_url, banner_url, visibility, rules_enabled, rules_version, discovery_join_policy';
      const [found, counted] = await Promise.all([
        ask(
          getClient,
          client => client.from('communities').select(columns).eq('id', communityId).maybeSingle(),
          refusals.load,
        ),
        getClient()
          ?.from('community_members')
          .select('id', { count: 'exact', head: true })
          .eq('community_id', communityId),
      ]);
      if (!found.ok) return found;
      const { data } = found;
      if (!data) return refusals.missing;
      const { id, name, kind, description, visibility } = data;
      const entrance: CommunityEntrance = {
        id,
        name,
        kind: isCommunityKind(kind) ? kind : 'text',
        description,
        visibility,
        icon: data.icon_url ?? '',
        bannerUrl: data.banner_url ?? undefined,
        memberCount: counted?.count || undefined,
        rulesVersion: data.rules_enabled ? (data.rules_version ?? '1') : null,
        isByRequest: visibility === 'public' && data.discovery_join_policy === 'request',
      };
      return { ok: true, data: entrance };
    },

    async joinCommunity(
      communityId: string,
      acceptedRulesVersion: string | null = null,
    ): Promise<ServiceResult<JoinStatus>> {
      const checked = await regionalSafetyService.checkOperation(backend, 'community_join', communityId);
      if (!checked.ok) return renameRefusal(checked, joinRefusals);
      const wish = { target_community_id: communityId, accepted_rules_version: acceptedRulesVersion };
      const joined = await ask(
        getClient,
        client => client.rpc('join_public_community', wish),
        refusals.join,
        (reply: JoinReply | JoinReply[] | null) => firstRow(reply)?.join_status,
      );
      if (joined.ok) forgetMembership(backend, communityId);
      return renameRefusal(joined, joinRefusals);
    },

    /** Owners hand their community over first. */
    async leaveCommunity(communityId: string): Promise<ServiceResult> {
      const findOwn = async (client: SupabaseClient) => ({
        community_id: communityId,
        user_id: await readOwnId(client),
      });
      const left = await ask(
        getClient,
        async client =>
          client
            .from('community_members')
            .delete()
            .match(await findOwn(client))
            .select('id'),
        refusals.leave,
      );
      if (!left.ok) return left;
      if (!left.data.length) {
        // Whoever may not go is answered like somebody who had left before: with no row, and no error.
        const kept = await ask(
          getClient,
          async client =>
            client
              .from('community_members')
              .select('id')
              .match(await findOwn(client)),
          refusals.leave,
        );
        if (!kept.ok) return kept;
        if (kept.data.length) return refusals.owner;
      }
      forgetMembership(backend, communityId);
      return left;
    },
  };
}

export const communityMembershipService = createCommunityMembershipService(serviceBackend);
