import { currentTime, fail, id, now, oneOf, table, text, uuid } from '../../../core/schema.ts';
import { communities } from '../../communities/communities.ts';
import { community_member_restrictions } from '../../communities/memberRestrictions.ts';
import type { ReviewLane } from '../reviewLanes.ts';

/** What people say against something that the moderators of a community did to them. It is written on the account site. */
export const moderation_appeals = table({
  id,
  community_id: uuid.refs('communities', 'cascade'),
  user_id: uuid.refs('profiles', 'cascade'),
  action: oneOf('ban', 'kick', 'timeout', 'message_delete', 'other'),
  reason: text,
  status: oneOf('open', 'under_review', 'accepted', 'denied').default('open'),
  updated_at: now,
});

export const appealsLane: ReviewLane = {
  permission: 'moderation.review',
  rows: db =>
    db(moderation_appeals)
      .where(({ status }) => status === 'open' || status === 'under_review')
      .map(({ id, action: title, reason: detail, status, community_id, updated_at: updatedAt }) => ({
        ...{ id, title, detail, status, updatedAt, community: db(communities).get(community_id)!.name },
      })),
  decide({ db, me }, id, decision) {
    const status = decision as 'under_review' | 'accepted' | 'denied';
    const [appeal] = db(moderation_appeals).update({ id }, { status, updated_at: currentTime() });
    const { community_id, user_id, action } = appeal!;
    if (user_id === me) fail('OWN_DECISION');
    if (status !== 'accepted' || (action !== 'ban' && action !== 'timeout')) return;
    db(community_member_restrictions).delete({ community_id, user_id, record_type: action });
  },
};
