import { type Ctx, rpc } from '../../core/module.ts';
import { fail, int, table, uuid } from '../../core/schema.ts';
import { communities, isMember } from '../communities/communities.ts';
import { isByRequest } from '../communities/joining.ts';
import { community_join_requests } from '../communities/joinRequests.ts';
import { isRestricted } from '../communities/memberRestrictions.ts';
import { areApart } from '../people/relations.ts';
import { findPublicBusiness } from './businesses.ts';
import { answerInSession } from './replies.ts';
import { asked, checkSession, findRole } from './teams.ts';
import { writeOnce } from './writeOnce.ts';

/** Where a business and its people meet. Each has one at most; the version goes on also when it has none. */
export const business_verified_communities = table({
  organization_id: uuid.pk.refs('business_profiles', 'cascade'),
  id: uuid.default(() => crypto.randomUUID()),
  version: int.default(1),
  community_id: uuid.null.refs('communities', 'set null'),
});

/** What somebody can do with a community that they see. */
function describeWay({ db, me: user_id }: Ctx, community_id: string) {
  const community = db(communities).need(community_id);
  const none = { action: 'none', joinRoute: null };
  if (community.owner_id === user_id) return { membership: 'owner', action: 'open', joinRoute: null };
  if (isMember(db, community_id, user_id)) return { membership: 'member', action: 'open', joinRoute: null };
  const isWaiting = db(community_join_requests).has({ community_id, user_id, answer: null });
  // Where nobody decides any more, people needn't wait.
  if (isByRequest(community) && isWaiting) return { membership: 'request_pending', ...none };
  const isShut = areApart(db, community.owner_id, user_id) || isRestricted(db, 'ban', { community_id, user_id });
  if (isShut) return { membership: 'non_member', ...none };
  return isByRequest(community)
    ? { membership: 'non_member', action: 'request', joinRoute: 'discovery_request' }
    : { membership: 'non_member', action: 'join', joinRoute: 'public_join' };
}

function describeBinding(ctx: Ctx, organization_id: string) {
  const { db, me } = ctx;
  const found = db(business_verified_communities).get(organization_id);
  const community = found?.community_id ? db(communities).get(found.community_id) : undefined;
  // Only its members know of one that isn't public.
  const isSeen = community && (community.visibility === 'public' || isMember(db, community.id, me));
  if (!found || !isSeen) return answerInSession(ctx, organization_id, { binding: null });
  const { id, name, kind, visibility, rules_enabled: required, rules_version } = community;
  return answerInSession(ctx, organization_id, {
    binding: {
      id: found.id,
      version: found.version,
      community: { id, name, kind, visibility },
      ...describeWay(ctx, id),
      rules: { required, version: required ? rules_version : null },
    },
  });
}

export const get_business_verified_community_v1 = rpc({ ...asked, target_organization_id: uuid }, (ctx, args) => {
  checkSession(ctx, args);
  const { target_organization_id: organization_id } = args;
  if (!findPublicBusiness(ctx.db, { organization_id })) fail('BUSINESS_PROFILE_UNAVAILABLE');
  return describeBinding(ctx, organization_id);
});

function checkOwner({ db, me }: Ctx, organizationId: string): void {
  if (findRole(db, organizationId, me) !== 'organization_owner') fail('ORGANIZATION_OWNER_REQUIRED', '42501');
}

const describeChoice = (ctx: Ctx, organization_id: string) => ({
  bindingVersion: ctx.db(business_verified_communities).get(organization_id)?.version ?? 0,
  context: describeBinding(ctx, organization_id),
});

/** The same for whoever chooses it. */
export const get_business_community_binding_authoring_v1 = rpc(
  { ...asked, target_organization_id: uuid },
  (ctx, args) => {
    checkSession(ctx, args);
    checkOwner(ctx, args.target_organization_id);
    return describeChoice(ctx, args.target_organization_id);
  },
);

/** Only somebody who owns both can say that they belong together. */
export const set_business_verified_community_v1 = rpc(
  {
    ...asked,
    target_organization_id: uuid,
    target_community_id: uuid.null,
    expected_version: int,
    target_request_id: uuid,
  },
  (ctx, args) => {
    checkSession(ctx, args);
    const { db, me: user_id } = ctx;
    const { target_organization_id: organization_id, target_community_id: community_id } = args;
    checkOwner(ctx, organization_id);
    let replayed = true;
    const choose = () => {
      replayed = false;
      const version = db(business_verified_communities).get(organization_id)?.version ?? 0;
      if (version !== args.expected_version) fail('VERSION_CONFLICT');
      const community = community_id === null ? undefined : db(communities).get(community_id);
      if (community_id !== null && !community) fail('COMMUNITY_UNAVAILABLE');
      if (community && community.owner_id !== user_id) fail('COMMON_CONTROL_REQUIRED', '42501');
      const id = crypto.randomUUID();
      db(business_verified_communities).upsert({ organization_id, id, community_id, version: version + 1 });
      return id;
    };
    writeOnce(ctx, args, choose, 'IDEMPOTENCY_MISMATCH');
    return { ...describeChoice(ctx, organization_id), requestId: args.target_request_id, replayed };
  },
);
