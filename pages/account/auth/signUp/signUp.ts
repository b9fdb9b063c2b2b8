import { isAuthRetryableFetchError, type SupabaseClient } from '@supabase/supabase-js';
import { isWebRuntime } from '#core/backend/pageRuntime.ts';
import { appConfiguration } from '#core/config/appConfiguration.ts';
import { legalConfig } from '#core/config/legalConfig.ts';
import { prepareRegistrationTicket } from '../../registration/registrationGateway.ts';
import { findAuthErrorCode, refuse } from '../authErrorMap.ts';
import type { AuthErrorCode, AuthFailure } from '../authResult.ts';
import type { AuthService, Registration } from '../authService.ts';
import { openSeparateClient } from '../mail/separateClient.ts';
import { type AuthBackend, requireAuthBackend } from '../session/authBackend.ts';
import { classifyAuthError } from '../session/classifyAuthError.ts';
import { endSession } from '../session/endSession.ts';
import type { SignInQueue } from '../session/signInQueue.ts';

const { currentVersion, termsVersion, privacyVersion } = legalConfig;

/** Where people have an address whose provider gave none. */
const reservedDomains = ['steam', 'epic', 'external'].map(name => `@${name}.${appConfiguration.serviceDomain}`);

export const createSignUp = (
  backend: AuthBackend,
  signIns: SignInQueue,
): Pick<AuthService, 'signUpWithEmailPassword'> => ({
  async signUpWithEmailPassword(registration) {
    const email = registration.email.trim().toLowerCase();
    if (!email || !registration.password) return refuse('AUTH_INVALID_INPUT', 'Email and password are required.');
    if (reservedDomains.some(domain => email.endsWith(domain))) {
      return refuse('AUTH_INVALID_INPUT', 'This email domain is reserved for Corvela sign-in providers.');
    }
    // Before a ticket holds the username for an address that nobody has.
    if (!/^\S+@\S+\.\S+$/.test(email)) return refuse('AUTH_SIGNUP_INVALID_EMAIL');
    if (registration.acceptedLegalVersion !== currentVersion) {
      return refuse('AUTH_INVALID_INPUT', 'Accept the current Terms of Service and Privacy Notice before registering.');
    }
    return requireAuthBackend(backend, async client => {
      const prepared = await prepareRegistrationTicket(
        client,
        email,
        registration.identity,
        termsVersion,
        privacyVersion,
      );
      if (!prepared.ok) return describeTicketRefusal(prepared.error.code);
      const refusal = await signIns.run(() => signUp(client, { ...registration, email }, prepared.data));
      if (refusal?.error.code === 'AUTH_NETWORK_ERROR') return refusal;
      if (refusal && !(await hasJustRegistered(client, backend, email, registration.password))) return refusal;
      const message =
        'If this address can register, a confirmation email will be sent. Open the latest link, then sign in.';
      return { ok: true, data: { requiresEmailVerification: true, message } };
    });
  },
});

const meantForSignIn: readonly AuthErrorCode[] = ['AUTH_INVALID_CREDENTIALS', 'AUTH_SESSION_EXPIRED'];

/** Refusals that have words and a treatment of their own. */
const isTurkeyRegistrationCode = (
  code: string,
): code is 'REGISTRATION_TR_ADULT_ONLY' | 'REGISTRATION_TR_DEVICE_LOCKED' =>
  code === 'REGISTRATION_TR_ADULT_ONLY' || code === 'REGISTRATION_TR_DEVICE_LOCKED';

function describeTicketRefusal(code: string): AuthFailure {
  if (isTurkeyRegistrationCode(code)) return refuse(code);
  if (code === 'NETWORK') return refuse('AUTH_NETWORK_ERROR');
  const known = code === 'RATE_LIMITED' ? 'AUTH_RATE_LIMITED' : 'AUTH_PROVIDER_ERROR';
  return refuse(
    code.startsWith('REGISTRATION_') ? 'AUTH_INVALID_INPUT' : known,
    'Registration could not be completed. Review the submitted fields and try again.',
  );
}

/**
 * A browser whose connection breaks off sends the form again by itself, and the answer that arrives refuses what has just
 * been done. Whoever knows the password of an account that still waits for its mail has made it.
 */
async function hasJustRegistered(client: SupabaseClient, backend: AuthBackend, email: string, password: string) {
  const { auth } = openSeparateClient(client, backend.getConfig());
  const { data, error } = await auth.signInWithPassword({ email, password });
  if (data.session) await auth.signOut({ scope: 'local' });
  await auth.dispose();
  return error?.code === 'email_not_confirmed';
}

async function signUp(client: SupabaseClient, registration: Registration, ticket: string): Promise<AuthFailure | null> {
  const { email, password, displayName, publicWebIndexing = true, language } = registration;
  const { data, error } = await client.auth.signUp({
    email,
    password,
    options: {
      emailRedirectTo: appConfiguration.supabase.emailVerificationRedirectUrl,
      data: {
        ...(displayName && { display_name: displayName }),
        preferred_language: language,
        ...(isWebRuntime() && { product_web_setup_pending: true }),
        accepted_terms_version: termsVersion,
        accepted_privacy_version: privacyVersion,
        public_web_indexing: publicWebIndexing,
        registration_ticket_v1: ticket,
      },
    },
  });
  if (error) {
    const code = findAuthErrorCode(error);
    if (code) return refuse(code);
    if ((error.status ?? 0) >= 500) return refuse('AUTH_SIGNUP_TEMPORARILY_UNAVAILABLE');
    if (isAuthRetryableFetchError(error)) return refuse('AUTH_NETWORK_ERROR');
    const failure = classifyAuthError(error);
    // Who has no account yet can have neither a wrong password nor a session that ended.
    return meantForSignIn.includes(failure.error.code) ? refuse('AUTH_INVALID_INPUT') : failure;
  }
  if (data.user && !data.session) return null;
  // Nobody is signed in before the address is confirmed.
  if (data.session) await endSession(client);
  return refuse('AUTH_PROVIDER_ERROR', 'Account registration requires email confirmation.');
}
