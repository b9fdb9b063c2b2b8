import type { Database } from '../../core/database.ts';
import { currentTime, id, now, oneOf, type Row, table, text, uuid } from '../../core/schema.ts';
import { isRestricted } from '../communities/memberRestrictions.ts';
import { excerptOf } from '../notifications/excerpt.ts';
import { notify } from '../notifications/notifications.ts';

/** What people have decided about somebody or about their words. That person can object to each of them once. */
export const moderation_decisions = table({
  id,
  user_id: uuid.refs('profiles', 'cascade'),
  action: oneOf('ban', 'timeout', 'message_delete'),
  /** Without one it was decided for the whole service. */
  community_id: uuid.null.refs('communities', 'cascade'),
  /** What was taken away from everybody, where it was said, and by which id. */
  text: text.null,
  place: text,
  resource_id: uuid.null,
  /** What moderators told the person. Operators keep theirs to themselves. */
  reason: text.null,
  /** Whoever objects is heard by somebody else. */
  decided_by: uuid.null.refs('profiles', 'set null'),
  appeal_status: oneOf('none', 'open', 'under_review', 'accepted', 'denied').default('none'),
  objection: text.null,
  created_at: now,
  updated_at: now,
});
export type Decision = Row<typeof moderation_decisions>;

export const isObjectedTo = ({ appeal_status }: Decision) =>
  appeal_status === 'open' || appeal_status === 'under_review';

/** A time-out ends by itself. Whoever has objected to it is heard all the same. */
export const isStanding = (db: Database, { action, community_id, user_id, appeal_status }: Decision): boolean =>
  appeal_status !== 'none' ||
  action === 'message_delete' ||
  isRestricted(db, action, { community_id: community_id!, user_id });

/** What came of an objection. Who decided is nobody's business but the operators'. */
export function tellOfObjection(
  db: Database,
  recipient_id: string,
  about: string,
  outcome: 'accepted' | 'denied',
): void {
  notify(db, {
    recipient_id,
    actor_id: null,
    notification_type: 'moderation_appeal',
    category: 'system',
    title: 'Your objection',
    preview: '',
    context_kind: 'moderation',
    context_label: '',
    resource_id: about,
    source_event_id: `moderation-appeal-${outcome}:${about}`,
  });
}

/** A ban or a time-out, which takes the place of the last one there. */
export function keepRestriction(
  db: Database,
  decided: Pick<Decision, 'user_id' | 'place' | 'decided_by'> & {
    action: 'ban' | 'timeout';
    community_id: string;
    reason: string;
  },
): void {
  const { user_id, action, community_id } = decided;
  db(moderation_decisions).delete({ user_id, action, community_id, appeal_status: 'none' });
  db(moderation_decisions).insert(decided);
}

/** Tells people that nobody else reads any more what they wrote. */
export function keepHiddenText(
  db: Database,
  hidden: Pick<Decision, 'place' | 'decided_by'> & {
    user_id: string | null;
    text: string | null;
    resource_id: string;
    community_id?: string;
    reason?: string;
  },
): void {
  const { user_id, text, place } = hidden;
  // Nobody is there to hear it, or they did it themselves.
  if (user_id === null || user_id === hidden.decided_by) return;
  const { id } = db(moderation_decisions).insert({ ...hidden, user_id, action: 'message_delete' });
  notify(db, {
    recipient_id: user_id,
    actor_id: null,
    notification_type: 'moderation_decision',
    category: 'system',
    title: place,
    preview: excerptOf(text ?? ''),
    context_kind: 'moderation',
    context_label: place,
    resource_id: id,
    source_event_id: `moderation-hidden:${id}`,
  });
}

/**
 * Those who decided have changed their mind: nothing is left to object to, and whoever has objected was right. Answers
 * whether somebody was told so.
 */
export function endDecisions(db: Database, about: Partial<Decision>): boolean {
  const standing = db(moderation_decisions)
    .where(about)
    .filter(({ appeal_status }) => appeal_status !== 'accepted');
  const objectedTo = standing.filter(isObjectedTo);
  for (const decision of objectedTo) settleObjection(db, decision, 'accepted');
  for (const { id } of standing.filter(one => !isObjectedTo(one))) db(moderation_decisions).delete({ id });
  return objectedTo.length > 0;
}

export function settleObjection(db: Database, { id, user_id }: Decision, outcome: 'accepted' | 'denied'): void {
  db(moderation_decisions).update({ id }, { appeal_status: outcome, updated_at: currentTime() });
  tellOfObjection(db, user_id, id, outcome);
}
