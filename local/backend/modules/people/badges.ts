import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { id, now, table, text, time, uuid } from '../../core/schema.ts';

/** What somebody or something has been verified for. */
export const verification_badges = table({
  id,
  subject_type: text.beyond,
  subject_id: uuid.index.beyond,
  badge_kind: text.beyond,
  label: text.beyond,
  scope_note: text.default('').beyond,
  granted_at: now.beyond,
  revoked_at: time.null.beyond,
});

export const list_active_verification_badges = rpc(
  { target_subject_type: text, target_subject_id: uuid },
  ({ db }, { target_subject_type: subject_type, target_subject_id: subject_id }) =>
    db(verification_badges).where({ subject_type, subject_id, revoked_at: null }),
);

/** What counts as verified, the weightiest first. */
const verifiedAs = ['zuvan_staff', 'official_community', 'verified_bot', 'verified_user'];

/** What the service vouches for, as it stands beside somebody's name. */
export function verificationOf(db: Database, subject_id: string) {
  const badges = db(verification_badges).where({ subject_type: 'user', subject_id, revoked_at: null });
  const type = verifiedAs.find(kind => badges.some(badge => badge.badge_kind === kind));
  if (!type) return { status: 'none' };
  return { status: 'approved', type, approved_at: badges.find(badge => badge.badge_kind === type)!.granted_at };
}
