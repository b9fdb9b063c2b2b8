/*
 * Finishes a sign-in or a link when somebody comes back from a provider. Both completing methods
 * run through finish, which marks the attempt as exchanging, consumes the state's record, lets the
 * method do its part, and clears the pending mark at the end. A sign-in then opens a session and
 * checks for a profile, while a link is only confirmed. Refusals are returned as values, and what
 * is thrown on the way becomes a network error.
 */
import { isAuthRetryableFetchError, isAuthSessionMissingError, type SupabaseClient } from '@supabase/supabase-js';
import { loggingService } from '#core/logging/loggingService.ts';
import { refuse } from '../../auth/authErrorMap.ts';
import type { AuthFailure, AuthResult } from '../../auth/authResult.ts';
import { clearPendingSocialSignIn, markPendingSocialSignInExchanging } from '../pendingSocialSignIn.ts';
import type { CallbackOutcome, SocialAuthService } from '../socialAuthService.ts';
import { classifyCallbackError } from '../socialCallbackError.ts';
import type { SocialProvider } from '../socialProviders.ts';
import { callProviderFunction } from './gatewayProviders.ts';
import type { SocialSurroundings } from './socialSurroundings.ts';
import { consumeState, type OAuthStateRecord } from './stateRecords.ts';

type Finishing = Pick<
  SocialAuthService,
  'completeOAuthCallback' | 'completeCustomOAuthCallback' | 'rejectPendingCallback'
>;
type Outcome = AuthResult<CallbackOutcome>;

const unfinished = 'Social sign in could not be completed. Please try again.';
const linked: Outcome = { ok: true, data: { kind: 'linked' } };

export function createSignInFinish(surroundings: SocialSurroundings): Finishing {
  const { auth, config } = surroundings;

  async function finish(
    provider: SocialProvider,
    state: string,
    complete: (record: OAuthStateRecord) => Promise<Outcome>,
  ): Promise<Outcome> {
    // Comes before the record is looked up, so the attempt counts as exchanging even when the link
    // turns out to be invalid.
    markPendingSocialSignInExchanging(provider);
    // The record is taken before anything is exchanged. Without one the link is refused and
    // complete never runs.
    const record = consumeState(state, provider);
    // The await within this block is needed: returning the bare promise would let a rejection slip
    // past the catch, and the pending mark would be cleared before the exchange is over.
    try {
      return record
        ? await complete(record)
        : refuse('AUTH_CALLBACK_FAILED', 'This sign-in link is invalid or has already been used. Please try again.');
    } catch (error) {
      loggingService.logWarn('A sign-in through a provider was broken off.', { error, provider }, 'auth');
      return refuse(
        'AUTH_NETWORK_ERROR',
        'Social sign in could not be completed. Check your connection and try again.',
      );
    } finally {
      clearPendingSocialSignIn(provider);
    }
  }

  // The open callback answers null on success, and only then is the profile checked. A failure
  // from either is what completeSignIn gets back.
  const signIn = (open: (client: SupabaseClient) => Promise<AuthFailure | null>): Promise<Outcome> =>
    auth.completeSignIn(async client => (await open(client)) ?? checkProfile(client));

  /** An account without a profile can't be used: its session ends again. */
  async function checkProfile(client: SupabaseClient): Promise<AuthFailure | null> {
    const { data } = await client.auth.getSession();
    // maybeSingle gives null for no row instead of an error, so a missing profile leads on to the
    // sign-out below.
    const { data: profile } = await client
      .from('profiles')
      .select('id')
      .eq('id', data.session?.user.id ?? '')
      .maybeSingle();
    if (profile) return null;
    await auth.signOut();
    return refuse('AUTH_SESSION_FAILED', 'Corvela profile provisioning could not be verified. Please sign in again.');
  }

  return {
    completeOAuthCallback: (code, state, provider) =>
      finish(provider, state, async ({ purpose, flowId }) => {
        // Here the code stays unused: confirmLink looks at the account's identities instead.
        if (purpose === 'link') return confirmLink(surroundings, provider);
        return signIn(async client => {
          const { error } = await client.auth.exchangeCodeForSession(code, flowId ? { flowId } : undefined);
          // A null error passes through as null, which signIn reads as success.
          return error && refuse(classifyCallbackError(error.message), unfinished);
        });
      }),

    completeCustomOAuthCallback: (exchange, state, provider) =>
      finish(provider, state, async ({ purpose }) => {
        const query = { nonce: state, exchange };
        const { reply } = await callProviderFunction(config, provider, { action: 'exchange', query });
        // An unreadable reply arrives as an empty object, so its status is undefined and it is
        // refused here like any other that isn't 'ready'.
        if (reply.status !== 'ready') return refuse(classifyCallbackError(String(reply.code)), unfinished);
        // Either the reply or the record can say that this was a link. No session is set then, and
        // the open one stays as it is.
        if (reply.linked === true || purpose === 'link') return linked;
        const { access_token = '', refresh_token = '' } = (reply.session ?? {}) as Record<string, string>;
        return signIn(async client => {
          const { error } = await client.auth.setSession({ access_token, refresh_token });
          return error && refuse('AUTH_SESSION_FAILED', unfinished);
        });
      }),

    // Without a code this counts as cancelled, which also picks the milder message. It doesn't go
    // through finish, so it has to consume the record and clear the pending mark itself.
    rejectPendingCallback(provider, state, code = 'AUTH_CANCELLED') {
      if (state) consumeState(state, provider);
      clearPendingSocialSignIn(provider);
      return refuse(
        code,
        code === 'AUTH_CANCELLED' ? 'Sign-in was cancelled.' : 'Social sign in could not be completed.',
      );
    },
  };
}

/**
 * The provider was linked before the browser came back: the code would only open a second session. That is all that
 * somebody can learn who has signed out meanwhile.
 */
async function confirmLink({ getClient }: SocialSurroundings, provider: SocialProvider): Promise<Outcome> {
  // Refreshing brings the user's current identities. Without a client both values are undefined,
  // and the way ends in the refusal below.
  const { data, error } = (await getClient()?.auth.refreshSession()) ?? {};
  if (isAuthSessionMissingError(error)) return linked;
  // Thrown and not returned, so that finish catches it and answers with the advice to check the
  // connection.
  if (isAuthRetryableFetchError(error)) throw error;
  const isLinked = data?.user?.identities?.some(identity => identity.provider === provider);
  return isLinked ? linked : refuse('AUTH_CALLBACK_FAILED', unfinished);
}
