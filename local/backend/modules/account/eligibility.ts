import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { currentTime, fail, table, text, uuid } from '../../core/schema.ts';

/** Accounts whose age and region nobody has checked yet. All others may do everything. */
export const unchecked_accounts = table({ user_id: uuid.pk.refs('profiles', 'cascade') });

export function requireEligible(db: Database, user_id: string): void {
  if (db(unchecked_accounts).has({ user_id })) fail('REGIONAL_SAFETY_DENIED', '42501');
}

export const get_current_regional_safety_decision = rpc(
  { target_context_id: text, target_action: text },
  ({ db, me: user_id }, { target_context_id: context_id, target_action: action }) => {
    const allowed = !db(unchecked_accounts).has({ user_id });
    const reason = allowed ? null : 'AGE_UNCHECKED';
    return [{ user_id, context_id, action, allowed, reason, policy_revision: '1', evaluated_at: currentTime() }];
  },
);
