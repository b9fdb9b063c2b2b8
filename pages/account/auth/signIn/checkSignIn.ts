import type { SupabaseClient } from '@supabase/supabase-js';
import { isRecord } from '#core/values/isRecord.ts';
import { refuse } from '../authErrorMap.ts';
import type { AuthFailure, AuthResult } from '../authResult.ts';
import type { SignInOutcome } from '../authService.ts';
import { endSession } from '../session/endSession.ts';
import { findChallenge, owesSecondFactor, toAuthSession } from '../session/toAuthSession.ts';

/** The end of every way in: the second factor first, then whether the account may be used. */
export async function checkSignIn(client: SupabaseClient): Promise<AuthResult<SignInOutcome>> {
  const { data } = await client.auth.getSession();
  if (!data.session) {
    await endSession(client);
    return refuse('AUTH_PROVIDER_FAILED', 'The account verification requirements could not be loaded.');
  }
  if (owesSecondFactor(data.session)) {
    const challenge = findChallenge(data.session);
    if (challenge) return { ok: true, data: { kind: 'mfa_required', challenge } };
    await endSession(client);
    return refuse('AUTH_PROVIDER_FAILED', 'The verified authenticator could not be loaded.');
  }
  const restriction = await findRestriction(client);
  if (restriction) {
    // Ends the account's other sessions as well.
    await client.auth.signOut();
    await endSession(client);
    return restriction;
  }
  return { ok: true, data: { kind: 'session', session: toAuthSession(data.session)! } };
}

/** Without an answer people get in: the server enforces restrictions by itself. */
async function findRestriction(client: SupabaseClient): Promise<AuthFailure | null> {
  const { data } = await client.rpc('get_own_account_restriction');
  if (!isRecord(data) || data.restricted !== true) return null;
  return refuse(
    'AUTH_ACCOUNT_RESTRICTED',
    data.status === 'disabled'
      ? 'This account has been disabled by Corvela operators.'
      : 'This account is temporarily suspended. Contact support if you need help.',
  );
}
