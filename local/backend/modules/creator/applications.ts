import { rpc } from '../../core/module.ts';
import { id, now, table, text, uuid } from '../../core/schema.ts';

/** Written on the account site; the application only shows how they stand. */
export const business_applications = table({
  id,
  user_id: uuid.refs('profiles', 'cascade'),
  status: text,
  created_at: now,
});

export const list_my_business_application_statuses = rpc({}, ({ db, me: user_id }) =>
  db(business_applications)
    .where({ user_id })
    .map(({ id, status }) => ({ id, status })),
);
