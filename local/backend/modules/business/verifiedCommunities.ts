import { type Ctx, rpc } from '../../core/module.ts';
import { fail, int, table, uuid } from '../../core/schema.ts';
import { communities, isMember } from '../communities/communities.ts';
import { isByRequest } from '../communities/joining.ts';
import { community_join_requests } from '../communities/joinRequests.ts';
import { isRestricted } from '../communities/memberRestrictions.ts';
import { areApart } from '../people/relations.ts';
import { findPublicBusiness } from './businesses.ts';
import { answerInSession } from './replies.ts';
import { asked, checkSession } from './teams.ts';

/** Where a business and its people meet. Each has one at most. */
export const business_verified_communities = table({
  organization_id: uuid.pk.refs('business_profiles', 'cascade'),
  id: uuid.default(() => crypto.randomUUID()),
  version: int.default(1),
  community_id: uuid.refs('communities', 'cascade'),
});

/** What somebody can do with a community that they see. */
function describeWay({ db, me: user_id }: Ctx, community_id: string) {
  const community = db(communities).get(community_id)!;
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

export const get_business_verified_community_v1 = rpc({ ...asked, target_organization_id: uuid }, (ctx, args) => {
  checkSession(ctx, args);
  const { db, me } = ctx;
  const { target_organization_id: organization_id } = args;
  if (!findPublicBusiness(db, { organization_id })) fail('BUSINESS_PROFILE_UNAVAILABLE');
  const found = db(business_verified_communities).get(organization_id);
  const community = found && db(communities).get(found.community_id);
  // Only its members know of one that isn't public.
  const isSeen = community && (community.visibility === 'public' || isMember(db, community.id, me));
  if (!isSeen) return answerInSession(ctx, organization_id, { binding: null });
  const { id, name, kind, visibility, rules_enabled: required, rules_version } = community;
  return answerInSession(ctx, organization_id, {
    binding: {
      ...{ id: found.id, version: found.version, community: { id, name, kind, visibility } },
      ...{ ...describeWay(ctx, id), rules: { required, version: required ? rules_version : null } },
    },
  });
});
