import { beyond } from '../../../core/beyond.ts';
import type { Database } from '../../../core/database.ts';
import { currentTime, fail } from '../../../core/schema.ts';
import {
  type Decision,
  isObjectedTo,
  moderation_decisions,
  settleObjection,
} from '../../account/moderationDecisions.ts';
import { podcast_episode_comments } from '../../audio/podcastAnswers.ts';
import { business_product_discussion_entries, moderateEntry } from '../../business/discussions.ts';
import { audit_log } from '../../communities/auditLog.ts';
import { communities } from '../../communities/communities.ts';
import { community_member_restrictions } from '../../communities/memberRestrictions.ts';
import { project_support_notes } from '../../creator/supportNotes.ts';
import { nameOf } from '../../people/profiles.ts';
import type { ReviewLane } from '../reviewLanes.ts';

/** What people say against something that was decided about them. */
export const appealsLane: ReviewLane = {
  permission: 'moderation.review',
  rows: db =>
    db(moderation_decisions)
      .where(isObjectedTo)
      .map(({ id, action: title, objection: detail, appeal_status: status, updated_at: updatedAt, ...decided }) => ({
        id,
        title,
        detail,
        status,
        updatedAt,
        ...beyond({
          community: decided.community_id && db(communities).need(decided.community_id).name,
          reason: decided.reason,
          written: decided.text,
        }),
      })),
  decide({ db, me }, id, answer) {
    const decision = db(moderation_decisions).need(id);
    if (decision.user_id === me || decision.decided_by === me) fail('OWN_DECISION');
    if (answer === 'under_review') {
      db(moderation_decisions).update({ id }, { appeal_status: answer, updated_at: currentTime() });
      return;
    }
    if (answer === 'accepted') takeBack(db, decision);
    settleObjection(db, decision, answer as 'accepted' | 'denied');
  },
};

function takeBack(db: Database, { action, community_id, user_id, resource_id: id }: Decision): void {
  if (action === 'message_delete') {
    // Only one of them has this id.
    const entry = db(business_product_discussion_entries).find({ id: id!, state: 'team_hidden' });
    if (entry) moderateEntry(db, entry, 'published');
    db(podcast_episode_comments).update({ id: id! }, { deleted_at: null });
    db(project_support_notes).update({ id: id! }, { moderation_status: 'visible' });
  } else if (community_id !== null) {
    db(community_member_restrictions).delete({ community_id, user_id, record_type: action });
    // Those who look after the community see who may come back, but not who decided it.
    db(audit_log).insert({
      community_id,
      actor_id: null,
      actor_kind: 'system',
      action_type: 'moderation_action',
      target_type: 'member',
      target_id: user_id,
      reason: `un${action} ${nameOf(db, user_id)}`,
    });
  }
}
