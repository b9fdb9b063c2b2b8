/*
 * Holds at most one restriction per account, as the user is the primary key, and lets callers read
 * their own; `active` is never stored but stands for having no row.
 */
import { rpc } from '../../core/module.ts';
import { now, oneOf, table, uuid } from '../../core/schema.ts';

/** Accounts that operators have suspended or disabled. */
export const account_restrictions = table({
  user_id: uuid.pk.refs('auth.users', 'cascade'),
  status: oneOf('suspended', 'disabled'),
  created_at: now,
});

export const get_own_account_restriction = rpc({}, ({ db, me }) => {
  const restriction = db(account_restrictions).get(me);
  return { restricted: restriction !== undefined, status: restriction?.status ?? 'active' };
});
