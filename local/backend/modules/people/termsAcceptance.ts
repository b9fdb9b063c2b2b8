import type { Database } from '../../core/database.ts';
import { onNewUser, rpc } from '../../core/module.ts';
import { fail, id, now, oneOf, table, text, uuid } from '../../core/schema.ts';
import { profiles } from './profiles.ts';

/** The documents that the pages carry; a row in `legal_policy_versions` publishes newer ones. */
const firstVersions = { terms: '1', privacy: '1' };
/** What the form for new accounts sends along. */
export const agreement = { accepted_terms_version: '1', accepted_privacy_version: '1' };

export const legal_policy_versions = table(
  { policy_key: oneOf('terms', 'privacy').pk, current_version: text },
  { read: () => true },
);

export const legal_acceptance_events = table(
  {
    id,
    user_id: uuid.refs('profiles', 'cascade'),
    terms_version: text,
    privacy_version: text,
    source: oneOf('registration', 'reaccept'),
    accepted_at: now,
  },
  { read: (event, who) => event.user_id === who.uid },
);

function versionOf(db: Database, document: keyof typeof firstVersions): string {
  return db(legal_policy_versions).get(document)?.current_version ?? firstVersions[document];
}

export function currentVersions(db: Database) {
  return { terms_version: versionOf(db, 'terms'), privacy_version: versionOf(db, 'privacy') };
}

function accept(db: Database, user_id: string, source: 'registration' | 'reaccept') {
  const accepted = db(legal_acceptance_events).insert({ user_id, source, ...currentVersions(db) });
  const { terms_version, privacy_version, accepted_at } = accepted;
  const versions = { accepted_terms_version: terms_version, accepted_privacy_version: privacy_version };
  db(profiles).update(
    { id: user_id },
    { ...versions, terms_accepted_at: accepted_at, privacy_accepted_at: accepted_at },
  );
  return { terms_version, privacy_version, accepted_at };
}

/**
 * The form for new accounts asks for it; whoever comes through another provider is asked later. The profile is there
 * already: hooks run in the order of their files' names.
 */
export const acceptanceOfNewAccount = onNewUser(({ db }, { id, user_metadata }) => {
  if (user_metadata.accepted_terms_version && user_metadata.accepted_privacy_version) accept(db, id, 'registration');
});

export const get_current_legal_acceptance_status = rpc(
  { expected_user_id: uuid },
  ({ db, me }, { expected_user_id }) => {
    if (expected_user_id !== me) fail('LEGAL_ACCEPTANCE_USER_MISMATCH', '42501');
    const { terms_version, privacy_version } = currentVersions(db);
    const last = db(legal_acceptance_events).where({ user_id: me }).at(-1);
    return [
      {
        current_terms_version: terms_version,
        current_privacy_version: privacy_version,
        accepted_terms_version: last?.terms_version ?? null,
        accepted_privacy_version: last?.privacy_version ?? null,
        accepted_at: last?.accepted_at ?? null,
        source: last?.source ?? null,
      },
    ];
  },
);

export const accept_current_legal_terms = rpc(
  { expected_terms_version: text, expected_privacy_version: text, expected_user_id: uuid },
  ({ db, me }, args) => {
    if (args.expected_user_id !== me) fail('LEGAL_ACCEPTANCE_USER_MISMATCH', '42501');
    const { terms_version, privacy_version } = currentVersions(db);
    if (args.expected_terms_version !== terms_version || args.expected_privacy_version !== privacy_version) {
      fail('LEGAL_VERSION_MISMATCH');
    }
    return accept(db, me, 'reaccept');
  },
);
