import { rpc } from '../../core/module.ts';
import { id, now, table, text, time, uuid } from '../../core/schema.ts';

/** What somebody or something has been verified for. */
export const verification_badges = table({
  id,
  subject_type: text,
  subject_id: uuid.index,
  badge_kind: text,
  label: text,
  scope_note: text.default(''),
  granted_at: now,
  revoked_at: time.null,
});

export const list_active_verification_badges = rpc(
  { target_subject_type: text, target_subject_id: uuid },
  ({ db }, { target_subject_type: subject_type, target_subject_id: subject_id }) =>
    db(verification_badges).where({ subject_type, subject_id, revoked_at: null }),
);
