/*
 * Answers the registration function's calls, chosen by `action`. The country list, the name check
 * and the ticket come straight from neighbouring modules, while `signIn` does its own work: it
 * finds the account, checks for a restriction and asks the auth service for a session. Refused
 * passwords go into `failed_sign_ins`, which the next attempt counts before anything else.
 */
import type { Database } from '../../core/database.ts';
import { type Ctx, fn } from '../../core/module.ts';
import { fail, id, now, Refusal, table, text } from '../../core/schema.ts';
import { profiles } from '../people/profiles.ts';
import { registrationCountries } from './registrationCountries.ts';
import { isHandleFree, issueTicket, type RegistrationForm } from './registrationTickets.ts';
import { account_restrictions } from './restrictions.ts';

type Call =
  | { action: 'countries' }
  | { action: 'handle'; username: string }
  | { action: 'login'; identifier: string; password: string }
  | ({ action: 'prepare' } & RegistrationForm);

export const failed_sign_ins = table({ id, identifier: text.index, created_at: now });

/**
 * Ten failures within five minutes block the identifier. Blocked attempts add no row, so the block
 * ends by itself as the old rows leave the window.
 */
const mostFailures = 10;
const memoryMs = 300_000;

export const registrationGateway = fn<Call>('registration-gateway', (ctx, call) => {
  switch (call.action) {
    case 'countries':
      return { countries: registrationCountries };
    case 'handle':
      return { available: isHandleFree(ctx.db, call.username) };
    case 'prepare':
      return { ticket: issueTicket(ctx.db, call) };
    case 'login':
      return signIn(ctx, call.identifier, call.password);
    default:
      // The type rules this out, but the body comes from a client and may hold any text.
      return fail('INVALID_ACTION');
  }
});

/** By address or username, without telling which of the two texts was wrong. */
function signIn({ db, auth, headers }: Ctx, identifier: string, password: string) {
  // Counted by the text as typed, so identifiers that belong to no account are limited as well.
  if (countFailures(db, identifier) >= mostFailures) fail('RATE_LIMITED');
  const profile = db(profiles).find({ username: identifier });
  const account = auth.find(profile ? { id: profile.id } : { email: identifier });
  // Only whoever knows the password learns of it.
  if (account && db(account_restrictions).get(account.id) && auth.isPassword(account.id, password)) {
    // This stands outside the `try`, so the catch below can't turn it into `INVALID_CREDENTIALS`,
    // and it isn't recorded as a failure.
    fail('ACCOUNT_RESTRICTED', undefined, { isBeyond: true });
  }
  try {
    const { access_token, refresh_token } = auth.signIn(account?.email ?? '', password, headers['user-agent']);
    return { access_token, refresh_token };
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
    // Returns before the insert: a right password for an unconfirmed address doesn't count towards
    // the limit.
    if (error.code === 'email_not_confirmed') return fail('EMAIL_NOT_CONFIRMED');
    db(failed_sign_ins).insert({ identifier });
    return fail('INVALID_CREDENTIALS');
  }
}

function countFailures(db: Database, identifier: string): number {
  const isRecent = ({ created_at }: { created_at: string }) => Date.parse(created_at) > Date.now() - memoryMs;
  return db(failed_sign_ins).where({ identifier }).filter(isRecent).length;
}
