import type { Session, SupabaseClient } from '@supabase/supabase-js';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { forgetMembership } from '../backend/forgetMembership.ts';
import type { CommunityJoinPolicy } from '../records/communityRecord.ts';
import {
  type DiscoveryCode,
  describeDiscoveryFailure,
  mapDiscoveryError,
  refuseListing,
} from './backend/discoveryFailure.ts';
import { raceWithAbort } from './backend/raceWithAbort.ts';
import { type DiscoveryCategory, type DiscoveryCommunity, mapDiscoveryRow } from './discoveryCommunity.ts';

type ListAnswer =
  { ok: true; data: readonly DiscoveryCommunity[] } | { ok: false; code: DiscoveryCode; message: string };

export type JoinAction = 'joined' | 'requested' | 'already_member';
type JoinAnswer =
  | { ok: true; action: JoinAction }
  | {
      ok: false;
      message: string;
      /** The person has to accept the community's rules first: the join dialog shows them. */
      needsRules?: true;
      /** The community isn't in Discovery, or no longer. */
      isUnlisted?: true;
      /** Only an invitation lets people in here; others are in Discovery. */
      openDiscovery?: true;
    };

const actions: readonly unknown[] = ['joined', 'requested', 'already_member'];
const isJoinAction = (reply: unknown): reply is JoinAction => actions.includes(reply);

export function createCommunityDiscoveryService(backend: ServiceBackend, patience = 8_000) {
  const { getClient } = backend;
  const accountChanged = refuseListing('ACCOUNT_CHANGED', 'Your account changed. Reload Discovery.');

  const readSession = async (client: SupabaseClient, signal: AbortSignal): Promise<Session | null> => {
    const { data, error } = await raceWithAbort(signal, client.auth.getSession());
    if (error) throw error;
    return data.session;
  };

  function describeJoin(error: { message: string }): JoinAnswer {
    if (error.message.includes('RULES_ACCEPTANCE_REQUIRED')) {
      const message = 'Accept this community’s rules from Discover before joining.';
      return { ok: false, message, needsRules: true };
    }
    const isUnlisted = error.message.includes('DISCOVERY_COMMUNITY_UNAVAILABLE');
    return { ok: false, message: describeDiscoveryFailure(error, 'join'), ...(isUnlisted && { isUnlisted }) };
  }

  async function joinOrRequestAccess(communityId: string): Promise<JoinAnswer> {
    const client = getClient();
    if (!client) return { ok: false, message: 'Discovery membership is unavailable.' };
    const { data, error } = await client.rpc('join_or_request_discovery_community', {
      target_community_id: communityId,
    });
    if (error) return describeJoin(error);
    if (!isJoinAction(data)) return { ok: false, message: 'Discovery returned an invalid membership response.' };
    if (data === 'joined') forgetMembership(backend, communityId);
    return { ok: true, action: data };
  }

  return {
    joinOrRequestAccess,

    /** At most 60. The answer is for the expected person, if one is given, or it is refused. */
    async listPublicCommunities(
      expectedUserId?: string,
      filter?: { query?: string; category?: DiscoveryCategory | null },
    ): Promise<ListAnswer> {
      const client = getClient();
      if (!client) {
        return refuseListing('UNAVAILABLE', 'Discovery is unavailable because Supabase is not configured.');
      }
      const signal = AbortSignal.timeout(patience);
      try {
        const session = await readSession(client, signal);
        if (!session) return refuseListing('UNAUTHORIZED', 'Sign in again to view Discovery communities.');
        const userId = expectedUserId ?? session.user.id;
        if (session.user.id !== userId || getClient() !== client) return accountChanged;
        const request = client
          .rpc('list_public_discovery_communities', {
            search_text: filter?.query?.trim() || null,
            category_filter: filter?.category ?? null,
            result_limit: 60,
          })
          .abortSignal(signal)
          .retry(false);
        const { data, error, status } = await raceWithAbort(signal, request);
        const later = await readSession(client, signal);
        const isSame = later?.user.id === userId && later.access_token === session.access_token;
        if (!isSame || getClient() !== client) return accountChanged;
        if (error) return mapDiscoveryError(error, status);
        if (!Array.isArray(data)) {
          return refuseListing('INVALID_RESPONSE', 'Discovery returned an incomplete response. Please try again.');
        }
        const withoutDescription = filter ? '' : 'A public Corvela community.';
        return { ok: true, data: data.map(row => mapDiscoveryRow(row, withoutDescription)) };
      } catch (error) {
        return mapDiscoveryError(error);
      }
    },

    /** Also for a community that has left Discovery since it was found. */
    async joinFromSearch(communityId: string): Promise<JoinAnswer> {
      const answer = await joinOrRequestAccess(communityId);
      if (answer.ok || !answer.isUnlisted) return answer;
      const client = getClient();
      if (!client) return { ok: false, message: 'Community join is unavailable.' };
      const { error } = await client.rpc('join_public_community', {
        target_community_id: communityId,
        accepted_rules_version: null,
      });
      if (error && /PRIVATE_COMMUNITY|SECRET|INVITE_REQUIRED/.test(error.message)) {
        const message = 'This community needs an invite. Browse Discover for public spaces you can join.';
        return { ok: false, message, openDiscovery: true };
      }
      if (error) return describeJoin(error);
      forgetMembership(backend, communityId);
      return { ok: true, action: 'joined' };
    },

    async setDiscoveryListing(
      communityId: string,
      isListed: boolean,
      { category, joinPolicy }: { category?: DiscoveryCategory | null; joinPolicy?: CommunityJoinPolicy } = {},
    ): Promise<{ ok: true } | { ok: false; message: string }> {
      const client = getClient();
      if (!client) return { ok: false, message: 'Discovery listing is unavailable.' };
      const { error } = await client.rpc('set_community_discovery_listing', {
        target_community_id: communityId,
        next_listed: isListed,
        next_category: category ?? null,
        next_join_policy: joinPolicy ?? null,
      });
      if (!error) return { ok: true };
      return { ok: false, message: error.message || 'Corvela could not update the Discovery listing.' };
    },
  };
}

export const communityDiscoveryService = createCommunityDiscoveryService(serviceBackend);
