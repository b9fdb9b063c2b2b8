import { type AuthError, isAuthRetryableFetchError } from '@supabase/supabase-js';
import { legalConfig } from '#core/config/legalConfig.ts';
import { refuse } from '../authErrorMap.ts';
import type { AuthFailure } from '../authResult.ts';
import { isRateLimitError, rateLimitMessage } from '../rateLimitError.ts';

const pause = 60_000;

/** Asks for one kind of mail, at most once a minute. The first request always counts, however young the clock is. */
export function createMailRequest(kind: 'Password reset' | 'Verification', now: () => number) {
  let last = Number.NEGATIVE_INFINITY;
  return async (ask: () => Promise<{ error: AuthError | null }>): Promise<AuthFailure | null> => {
    const time = now();
    if (time - last < pause) {
      return refuse('AUTH_RATE_LIMITED', `Please wait before requesting another ${kind.toLowerCase()} email.`);
    }
    last = time;
    const { error } = await ask();
    if (!error) return null;
    if (isAuthRetryableFetchError(error)) {
      // Nothing was sent, so that people may try again at once.
      last = Number.NEGATIVE_INFINITY;
      return refuse('AUTH_NETWORK_ERROR');
    }
    if (isRateLimitError(error)) return refuse('AUTH_RATE_LIMITED', rateLimitMessage);
    return refuse(
      'AUTH_PROVIDER_ERROR',
      `${kind} email could not be sent. Try again shortly or contact ${legalConfig.contactEmail}.`,
    );
  };
}
