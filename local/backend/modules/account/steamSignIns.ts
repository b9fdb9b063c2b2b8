/*
 * Ties Steam accounts to accounts here and completes visits to Steam. `comeBackFromSteam` adds the
 * name and a fresh exchange word to a stored visit, and `exchangeVisit` uses both the nonce and
 * that word to consume it. A visit with a user links Steam to them; one without signs in,
 * registering an account if the name is new. The remaining functions unlink, list and log for the
 * caller.
 */
import { identities, users } from '../../core/accountTables.ts';
import type { Database } from '../../core/database.ts';
import { type Ctx, rpc } from '../../core/module.ts';
import { currentTime, fail, id, now, table, text, time, uuid } from '../../core/schema.ts';
import { randomHex, randomWord } from '../../core/secrets.ts';

/** Accounts elsewhere that open an account here and that the sign-in service itself doesn't know. */
export const external_identities = table(
  {
    id,
    user_id: uuid.refs('auth.users', 'cascade'),
    provider: text,
    name: text,
    linked_at: now,
    last_used_at: time.null,
  },
  {
    unique: [
      ['provider', 'name'],
      ['user_id', 'provider'],
    ],
  },
);

/** People who are away at Steam, or back with a proof that only their own browser was given. */
export const steam_visits = table({
  nonce: text.pk,
  /** Who links Steam to their account. */
  user_id: uuid.null.refs('auth.users', 'cascade'),
  name: text.null,
  exchange: text.null,
  created_at: now,
});

export const provider_connection_events = table({
  id,
  user_id: uuid.refs('auth.users', 'cascade'),
  provider: text,
  event: text,
  created_at: now,
});

const lifetimeMs = 300_000;

export function comeBackFromSteam(db: Database, nonce: string, name: string): string {
  const exchange = randomWord(32);
  // Name and exchange are set together, so a visit with a name has also been given its exchange
  // word.
  db(steam_visits).update({ nonce }, { name, exchange });
  return exchange;
}

/** Whoever knows only the nonce, which stands in an address, gets nothing and spoils nothing. */
export function exchangeVisit({ db, auth, headers }: Ctx, nonce: string, exchange: string) {
  const visit = db(steam_visits).get(nonce);
  // Refused before the delete, so a wrong or early attempt leaves the visit for whoever holds the
  // right word.
  if (!visit?.name || visit.exchange !== exchange) return fail('NOT_READY');
  // From here on the visit is spent, even if it turns out to be expired or the Steam account
  // belongs to somebody else.
  db(steam_visits).delete({ nonce });
  // The five minutes run from the start of the visit, not from the return.
  if (Date.parse(visit.created_at) < Date.now() - lifetimeMs) return fail('EXPIRED');
  const known = db(external_identities).find({ provider: 'steam', name: visit.name });
  if (visit.user_id) {
    // Only another person's link is a conflict. Linking the same Steam account again passes and
    // reaches the upsert.
    if (known && known.user_id !== visit.user_id) return fail('IDENTITY_ALREADY_LINKED');
    db(external_identities).upsert({ provider: 'steam', name: visit.name, user_id: visit.user_id }, [
      'provider',
      'name',
    ]);
    return { status: 'ready', linked: true };
  }
  // `register` also inserts the external identity, so the update that follows finds a row for new
  // people too.
  const user_id = known?.user_id ?? register({ db, auth }, visit.name);
  db(external_identities).update({ user_id, provider: 'steam' }, { last_used_at: currentTime() });
  const { access_token, refresh_token } = auth.openSession(user_id, headers['user-agent']);
  return { status: 'ready', session: { access_token, refresh_token } };
}

/** Steam tells no address, so the account has one that no mail reaches. */
function register({ db, auth }: Pick<Ctx, 'db' | 'auth'>, name: string): string {
  const email = `${randomHex(6)}@steam.corvela.example`;
  // The Steam name becomes the display name. The address is random, so the account is found again
  // through `external_identities` and not by its address.
  const { id: user_id } = auth.create({ email, data: { display_name: name } });
  db(users).update({ id: user_id }, { app_metadata: { zuvan_external_identity: 'steam' } });
  db(external_identities).insert({ provider: 'steam', name, user_id });
  return user_id;
}

export function unlinkSteam({ db, me }: Ctx) {
  // Ways to sign in are counted across both tables. Steam and one other identity make 2 and pass;
  // Steam alone makes 1 and is refused, since removing it would leave no way in.
  const ways = db(identities).where({ user_id: me }).length + db(external_identities).where({ user_id: me }).length;
  if (ways < 2) fail('last_method');
  db(external_identities).delete({ user_id: me, provider: 'steam' });
  return { ok: true };
}

/**
 * Gives out neither the row's id nor the name at the provider.
 */
export const list_my_social_auth_external_identities = rpc({}, ({ db, me }) =>
  db(external_identities)
    .where({ user_id: me })
    .map(({ provider, linked_at, last_used_at }) => ({ provider, linked_at, last_used_at })),
);

export const audit_provider_connection_change = rpc(
  { target_provider: text, target_event: text },
  ({ db, me }, { target_provider, target_event }) => {
    // The user comes from the caller's session and not from a parameter, so nobody can log an
    // event for somebody else.
    db(provider_connection_events).insert({ user_id: me, provider: target_provider, event: target_event });
  },
);
