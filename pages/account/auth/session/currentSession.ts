import type { Session, SupabaseClient, UserResponse } from '@supabase/supabase-js';
import { isAuthCoordinated } from '#core/backend/authCoordination.ts';
import { getAuthSessionBindingKey } from '#core/backend/sessionBinding.ts';
import { refuse } from '../authErrorMap.ts';
import type { AuthResult } from '../authResult.ts';
import type { AuthService } from '../authService.ts';
import { type AuthBackend, requireAuthBackend } from './authBackend.ts';
import { classifySessionError } from './classifyAuthError.ts';
import { clientStorageOf } from './clientStorage.ts';
import type { SignInQueue } from './signInQueue.ts';
import { findChallenge, owesSecondFactor, toAuthSession } from './toAuthSession.ts';

/** Seconds that a token has to be good for still. */
const leastLifetime = 30;

type Reading = Pick<AuthService, 'getCurrentSession' | 'getPendingChallenge' | 'findAuthenticator'>;

export function createCurrentSession(backend: AuthBackend, { settled }: SignInQueue): Reading {
  /** Asks the server whether the session is good, and makes sure that it is still the one that was asked for. */
  async function verify(client: SupabaseClient, asked: Session): Promise<AuthResult<Session>> {
    const key = getAuthSessionBindingKey(asked);
    if (!key) return refuse('AUTH_SESSION_FAILED', 'Your session could not be verified. Please sign in again.');
    const { data: verified, error } = await findOwner(client, asked.access_token);
    const { data: now, error: readError } = await client.auth.getSession();
    const changed = refuse(
      'AUTH_CANCELLED',
      'Your sign-in changed during verification. Your current account was kept.',
    );
    if (backend.getClient() !== client) return changed;
    if (readError) return classifySessionError(readError);
    if (!now.session || getAuthSessionBindingKey(now.session) !== key) return changed;
    if (error) return classifySessionError(error);
    if (verified.user.id !== asked.user.id) {
      return refuse('AUTH_SESSION_EXPIRED', 'Your session is no longer valid. Please sign in again.');
    }
    return { ok: true, data: { ...now.session, user: verified.user } };
  }

  const read = <Data>(find: (client: SupabaseClient) => Promise<AuthResult<Data | null>>) =>
    requireAuthBackend(backend, async client => {
      await settled();
      return (await isSignedOut(client)) ? { ok: true, data: null } : find(client);
    });

  return {
    getCurrentSession: () =>
      read(async client => {
        const { data, error } = await client.auth.getSession();
        if (error) return classifySessionError(error);
        if (!data.session) return { ok: true, data: null };
        let { session } = data;
        if ((session.expires_at ?? 0) <= Math.floor(Date.now() / 1000) + leastLifetime) {
          const refreshed = await client.auth.refreshSession();
          if (refreshed.error) return classifySessionError(refreshed.error);
          if (!refreshed.data.session) return refuse('AUTH_SESSION_EXPIRED');
          session = refreshed.data.session;
        }
        const verified = await verify(client, session);
        return verified.ok ? { ok: true, data: toAuthSession(verified.data) } : verified;
      }),

    getPendingChallenge: () =>
      read(async client => {
        const { session } = (await client.auth.getSession()).data;
        return { ok: true, data: session && owesSecondFactor(session) ? findChallenge(session) : null };
      }),

    findAuthenticator: () =>
      read(async client => {
        const { session } = (await client.auth.getSession()).data;
        if (!session) return { ok: true, data: null };
        // It may have been set up elsewhere since this session began.
        const verified = await verify(client, session);
        return verified.ok ? { ok: true, data: findChallenge(verified.data) } : verified;
      }),
  };
}

/** Where this computer's clock was set back, or it has slept meanwhile, only the server knows that a token has run out. */
async function findOwner({ auth }: SupabaseClient, token: string): Promise<UserResponse> {
  const answer = await auth.getUser(token);
  if (answer.error?.code !== 'bad_jwt') return answer;
  const { data, error } = await auth.refreshSession();
  return error ? { data: { user: null }, error } : auth.getUser(data.session?.access_token);
}

/** Known without the client, which may be busy for long with renewing a session that is gone already. */
async function isSignedOut(client: SupabaseClient): Promise<boolean> {
  // A companion window keeps no session and borrows one.
  if (!isAuthCoordinated(client)) return false;
  const { storage, storageKey } = clientStorageOf(client);
  return (await storage.getItem(storageKey)) === null;
}
