import { toPlainLetters } from '#core/identifiers/toPlainLetters.ts';
import { beyond } from '../../core/beyond.ts';
import { rpc } from '../../core/module.ts';
import { bool, currentTime, fail, int, now, oneOf, table, text, uuid } from '../../core/schema.ts';
import { areApart } from '../people/relations.ts';
import {
  type Community,
  communities,
  community_members,
  isMember,
  membership,
  requirePermission,
} from './communities.ts';
import { requestToJoin } from './joinRequests.ts';
import { isRestricted } from './memberRestrictions.ts';
import { welcome } from './newMembers.ts';

/** Which version of the rules each member agreed to. */
export const community_rules_acceptances = table({
  community_id: uuid.pk.refs('communities', 'cascade'),
  user_id: uuid.pk.refs('profiles', 'cascade'),
  rules_version: text,
  accepted_at: now,
});

/** Said beside the listing, but it holds for everybody who finds the community, also outside Discover. */
export const isByRequest = ({ discovery_join_policy }: Community) => discovery_join_policy === 'request';

export const join_public_community = rpc(
  { target_community_id: uuid, accepted_rules_version: text.null },
  ({ db, me: user_id }, { target_community_id: community_id, accepted_rules_version: rules_version }) => {
    const community = db(communities).get(community_id) ?? fail('COMMUNITY_NOT_FOUND');
    const member = membership(db, community_id, user_id);
    if (member) return [{ ...member, join_status: 'already_member' }];
    if (community.visibility !== 'public') fail('PRIVATE_COMMUNITY_INVITE_REQUIRED', '42501');
    if (areApart(db, community.owner_id, user_id)) fail('JOIN_BLOCKED', '42501');
    if (isByRequest(community)) fail('JOIN_REQUEST_REQUIRED', '42501');
    if (community.rules_enabled && rules_version !== community.rules_version) fail('RULES_ACCEPTANCE_REQUIRED');
    if (rules_version) db(community_rules_acceptances).upsert({ community_id, user_id, rules_version });
    return [{ ...welcome(db, community_id, user_id), join_status: 'joined' }];
  },
);

export const list_public_discovery_communities = rpc(
  { search_text: text.null, category_filter: text.null, result_limit: int.default(60) },
  ({ db, me }, { search_text, category_filter, result_limit }) => {
    const words = toPlainLetters(search_text ?? '').split(/\s+/);
    return db(communities)
      .where({ discovery_listed: true, visibility: 'public', quarantined_at: null })
      .filter(({ category }) => !category_filter || category === category_filter)
      .filter(({ name, description }) => {
        const said = toPlainLetters(`${name} ${description ?? ''}`);
        return words.every(word => said.includes(word));
      })
      .map(({ id, name, description, icon_url, banner_url, accent_color, category, discovery_join_policy }) => {
        const member_count = db(community_members).where({ community_id: id }).length;
        // Without it the communities themselves are asked where people have to ask.
        const policy = beyond({ discovery_join_policy });
        const shown = { id, name, description, icon_url, banner_url, accent_color, category, ...policy };
        return { ...shown, member_count, is_member: isMember(db, id, me) };
      })
      .sort((one, other) => other.member_count - one.member_count)
      .slice(0, result_limit);
  },
);

export const join_or_request_discovery_community = rpc(
  { target_community_id: uuid },
  ({ db, me: user_id }, { target_community_id: community_id }) => {
    if (isMember(db, community_id, user_id)) return 'already_member';
    const community = db(communities).get(community_id);
    // Whoever found it elsewhere asks here as well; where nobody is asked, they join by its address.
    const mustAsk = community && (community.visibility === 'private' || isByRequest(community));
    const isOffered = community?.discovery_listed && !community.quarantined_at;
    if (!community || community.visibility === 'secret' || !(isOffered || mustAsk)) {
      return fail('DISCOVERY_COMMUNITY_UNAVAILABLE');
    }
    if (areApart(db, community.owner_id, user_id)) fail('JOIN_BLOCKED', '42501');
    if (mustAsk) {
      if (isRestricted(db, 'ban', { community_id, user_id })) fail('MEMBER_BANNED', '42501');
      requestToJoin(db, community_id, user_id);
      return 'requested';
    }
    if (community.rules_enabled) fail('RULES_ACCEPTANCE_REQUIRED');
    welcome(db, community_id, user_id);
    return 'joined';
  },
);

export const set_community_discovery_listing = rpc(
  {
    target_community_id: uuid,
    next_listed: bool,
    next_category: text.null,
    next_join_policy: oneOf('open', 'request').null,
  },
  ({ db, me }, { target_community_id: id, next_listed, next_category, next_join_policy }) => {
    requirePermission(db, me, 'manageCommunity', id);
    const community = db(communities).need(id);
    if (next_listed && community.visibility !== 'public') fail('DISCOVERY_REQUIRES_PUBLIC_COMMUNITY');
    db(communities).update(
      { id },
      {
        discovery_listed: next_listed,
        category: next_category ?? community.category,
        discovery_join_policy: next_join_policy ?? community.discovery_join_policy,
        updated_at: currentTime(),
      },
    );
  },
);
