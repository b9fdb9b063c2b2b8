import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { bool, json, table, text, uuid } from '../../core/schema.ts';

const commercial = {
  community_updates: bool.default(false),
  product_announcements: bool.default(false),
  radio_podcast_updates: bool.default(false),
  optional_digest: bool.default(false),
  marketing_advertising: bool.default(false),
};
const categories = { support_updates: bool.default(true), ...commercial };
type Category = keyof typeof categories;

export const email_preferences = table({
  user_id: uuid.pk.refs('profiles', 'cascade'),
  ...categories,
  consent_version: text.null,
});

function preferencesOf(db: Database, user_id: string) {
  const preferences = db(email_preferences).get(user_id) ?? db(email_preferences).insert({ user_id });
  return { ...preferences, required_account_security: true, locale: 'en' };
}

export const get_email_preferences = rpc({}, ({ db, me }) => preferencesOf(db, me));

/** Nobody gets a mail that they haven't agreed to. */
export const update_email_preferences = rpc({ patch: json<Record<string, unknown>>() }, ({ db, me }, { patch }) => {
  preferencesOf(db, me);
  const wanted = Object.keys(categories).filter(name => typeof patch[name] === 'boolean') as Category[];
  const { consent_version } = patch;
  const hasAgreed = typeof consent_version === 'string';
  const changes = Object.fromEntries(wanted.map(name => [name, patch[name] === true && hasAgreed]));
  db(email_preferences).update({ user_id: me }, { ...changes, ...(hasAgreed && { consent_version }) });
  return preferencesOf(db, me);
});

export const withdraw_own_commercial_email_channel = rpc({}, ({ db, me }) => {
  preferencesOf(db, me);
  const none = Object.fromEntries(Object.keys(commercial).map(name => [name, false]));
  db(email_preferences).update({ user_id: me }, none);
  return preferencesOf(db, me);
});
