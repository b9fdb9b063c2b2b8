import { beyond } from '../../core/beyond.ts';
import type { Database } from '../../core/database.ts';
import { now, oneOf, table, text, time, uuid } from '../../core/schema.ts';

/**
 * Who may not come back, and who may only read for a while. Without it people learn that they were timed out or banned by a
 * notice, or once they are refused.
 */
export const community_member_restrictions = beyond(
  table(
    {
      community_id: uuid.pk.refs('communities', 'cascade'),
      user_id: uuid.pk.refs('profiles', 'cascade'),
      record_type: oneOf('ban', 'timeout').pk,
      reason: text,
      actor_id: uuid.refs('profiles', 'cascade'),
      expires_at: time.null,
      created_at: now,
    },
    { read: (restriction, who) => restriction.user_id === who.uid, hidden: () => ['actor_id'] },
  ),
);

export function isRestricted(
  db: Database,
  record_type: 'ban' | 'timeout',
  place: { community_id: string; user_id: string },
): boolean {
  const restriction = db(community_member_restrictions).find({ ...place, record_type });
  return restriction !== undefined && (restriction.expires_at ?? '9999') > new Date().toISOString();
}
