import { rpc } from '../../core/module.ts';
import { bool, id, now, table, text, uuid } from '../../core/schema.ts';

/** Written on the account site; the application only shows how they stand. */
export const business_applications = table({
  id,
  user_id: uuid.refs('profiles', 'cascade'),
  company_name: text.default(''),
  about: text.null,
  website_url: text.null,
  status: text,
  /** Operators have read all that the person sent along. */
  documents_reviewed: bool.default(true),
  created_at: now,
  updated_at: now,
});

export const list_my_business_application_statuses = rpc({}, ({ db, me: user_id }) =>
  db(business_applications)
    .where({ user_id })
    .map(({ id, status }) => ({ id, status })),
);
