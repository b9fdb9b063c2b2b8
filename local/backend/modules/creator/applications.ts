import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { id, int, now, oneOf, table, text, uuid } from '../../core/schema.ts';

/** Written on the account site; the application only shows how they stand. */
export const program_applications = table({
  id,
  user_id: uuid.refs('profiles', 'cascade'),
  program: oneOf('business', 'partnership'),
  status: text,
  created_at: now,
});

const listOwn = (db: Database, user_id: string, program: 'business' | 'partnership') =>
  db(program_applications)
    .where({ user_id, program })
    .map(({ id, status }) => ({ id, status }));

export const list_my_business_application_statuses = rpc({}, ({ db, me }) => listOwn(db, me, 'business'));

export const list_my_program_applications = rpc(
  { target_after_id: uuid.null, target_limit: int.default(20) },
  ({ db, me }, { target_limit }) => listOwn(db, me, 'partnership').slice(0, target_limit),
);
