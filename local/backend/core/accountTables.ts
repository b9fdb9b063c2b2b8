import { bool, id, json, now, oneOf, table, text, time, uuid } from './schema.ts';

type Metadata = Readonly<Record<string, unknown>>;

/** Tables of modules refer to it as `auth.users`. */
export const users = table({
  id,
  email: text.unique,
  password_hash: text.null,
  authenticator_secret: text.null,
  user_metadata: json<Metadata>().default({}),
  app_metadata: json<Metadata>().default({}),
  email_confirmed_at: time.null,
  last_sign_in_at: time.null,
  created_at: now,
  updated_at: now,
});

/** The ways in that an account has: its password, and providers such as `google`. */
export const identities = table(
  {
    id,
    user_id: uuid.refs('auth.users', 'cascade'),
    provider: text,
    email: text,
    created_at: now,
  },
  { unique: [['user_id', 'provider']] },
);

/** One for each sign-in that has not ended; deleting the row ends it at once. */
export const sessions = table({
  id,
  user_id: uuid.refs('auth.users', 'cascade'),
  /** The second level is reached with an authenticator's code. */
  level: oneOf('aal1', 'aal2').default('aal1'),
  refresh_token: text.unique,
  previous_refresh_token: text.null.index,
  refreshed_at: now,
  user_agent: text,
  platform: oneOf('web', 'desktop').default('web'),
  is_remembered: bool.default(true),
  last_seen_at: now,
  expires_at: time.null,
  created_at: now,
});

/** What is shown once in return for a session: from a mail, or from the browser after signing in at a provider. */
export const one_time_tokens = table({
  token: text.pk,
  purpose: oneOf('signup', 'recovery', 'email_change', 'provider'),
  user_id: uuid.refs('auth.users', 'cascade'),
  email: text,
  code_challenge: text.null,
  expires_at: time,
});

/** People who are away at a provider, and what they come back to. `user_id` names who links it to their account. */
export const provider_visits = table({
  id,
  provider: text,
  user_id: uuid.null.refs('auth.users', 'cascade'),
  redirect_to: text,
  code_challenge: text.null,
});

/** An authenticator's code counts only in answer to a question asked shortly before. */
export const factor_challenges = table({ id, user_id: uuid.refs('auth.users', 'cascade'), created_at: now });

export const mails = table({
  id,
  recipient: text,
  subject: text,
  link: text,
  /** What it says besides, where somebody has written it. */
  body: text.null,
  sent_at: now,
});

export const signing_secret = table({ id, secret: text });

export const accountTables = {
  'auth.users': users,
  'auth.identities': identities,
  'auth.sessions': sessions,
  'auth.one_time_tokens': one_time_tokens,
  'auth.provider_visits': provider_visits,
  'auth.factor_challenges': factor_challenges,
  'auth.mails': mails,
  'auth.signing_secret': signing_secret,
};
