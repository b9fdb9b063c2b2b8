import { rpc } from '../../core/module.ts';
import { bool, fail, table, uuid } from '../../core/schema.ts';
import { communities, communitiesOf, highestRoleOf, isMember } from '../communities/communities.ts';
import { acceptsDirectMessagesFrom, isOpenTo, privacyToward } from './privacy.ts';
import { shownPlanOf } from './profileBadges.ts';
import { seesCard } from './profileCards.ts';
import { profiles, touchProfile } from './profiles.ts';
import { areApart, follow_requests, hasBlocked, profile_mutes } from './relations.ts';

const person = uuid.refs('profiles', 'cascade');

export const profile_screen_preferences = table({ user_id: person.pk, show_plan_badge: bool.default(true) });

/** A row for each that its member doesn't want on their profile. */
export const hidden_profile_communities = table({
  user_id: person.pk,
  community_id: uuid.refs('communities', 'cascade').pk,
});

/** What a viewer may know of somebody before anything else of them is read. */
export const get_profile_screen_context = rpc({ target_user_id: uuid }, ({ db, me }, { target_user_id: user }) => {
  if (hasBlocked(db, me, user)) return { state: 'blocked' };
  if (!db(profiles).get(user) || areApart(db, user, me)) return { state: 'unavailable' };
  const toward = {
    canMessage: user !== me && acceptsDirectMessagesFrom(db, user, me),
    isMuted: db(profile_mutes).has({ muter_id: me, muted_id: user }),
  };
  if (!isOpenTo(db, user, me)) {
    const request = db(follow_requests).find({ requester_id: me, owner_id: user });
    const followRequest = request ? (request.approved_at ? 'approved' : 'pending') : 'available';
    const approvedPosts = followRequest === 'approved' && seesCard(db, user, me, 'timeline');
    const approvedMedia =
      followRequest === 'approved' && (['clips', 'broadcasts'] as const).some(card => seesCard(db, user, me, card));
    return { state: 'private', ...toward, followRequest, approvedPosts, approvedMedia };
  }
  const { show_plan_badge: showPlanBadge = true } = db(profile_screen_preferences).get(user) ?? {};
  const plan = showPlanBadge ? shownPlanOf(db, user) : undefined;
  return { state: 'visible', ...toward, showPlanBadge, ...(plan && { planBadge: plan }) };
});

/** Name and picture of somebody whose profile is closed to the viewer. */
export const read_public_profile_card_v1 = rpc({ p_user_id: uuid }, ({ db, me }, { p_user_id: user_id }) => {
  const profile = areApart(db, user_id, me) ? undefined : db(profiles).get(user_id);
  if (!profile) return [];
  const { display_name, username, avatar_url } = profile;
  return [{ user_id, display_name, username, avatar_url }];
});

export const set_my_profile_screen_badge = rpc({ show_badge: bool }, ({ db, me: user_id }, args) => {
  db(profile_screen_preferences).upsert({ user_id, show_plan_badge: args.show_badge });
  touchProfile(db, user_id);
  return true;
});

export const set_my_profile_mute = rpc({ target_user_id: uuid, muted: bool }, ({ db, me: muter_id }, args) => {
  const pair = { muter_id, muted_id: args.target_user_id };
  if (args.muted) db(profile_mutes).upsert(pair);
  else db(profile_mutes).delete(pair);
  return true;
});

/** Those that the viewer may know of; the owner also sees which ones others don't. */
export const list_profile_screen_communities = rpc({ target_user_id: uuid }, ({ db, me }, { target_user_id: user }) => {
  if (!privacyToward(db, user, me).show_communities) return [];
  return communitiesOf(db, user).flatMap(community_id => {
    const { name: community_name, visibility } = db(communities).need(community_id);
    const mutual = isMember(db, community_id, me);
    const featured = !db(hidden_profile_communities).has({ user_id: user, community_id });
    if (user !== me && !(featured && (mutual || visibility === 'public'))) return [];
    const role_name = highestRoleOf(db, community_id, user)?.name ?? '';
    return [{ community_id, community_name, role_name, mutual, featured }];
  });
});

export const set_my_profile_community = rpc(
  { target_community_id: uuid, featured: bool },
  ({ db, me: user_id }, { target_community_id: community_id, featured }) => {
    if (!isMember(db, community_id, user_id)) fail('COMMUNITY_NOT_FOUND');
    if (featured) db(hidden_profile_communities).delete({ user_id, community_id });
    else db(hidden_profile_communities).upsert({ user_id, community_id });
    return true;
  },
);
