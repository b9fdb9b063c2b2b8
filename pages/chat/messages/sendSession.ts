import { isAuthRetryableFetchError, type SupabaseClient } from '@supabase/supabase-js';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

const soon = 120_000;

const refuse = (message: string) => failure('AUTH_REQUIRED', message);

/** Answers who sends. A session that is about to end is renewed first, if the network lets it. Raises when nobody answers. */
export async function ensureSendSession(client: SupabaseClient): Promise<ServiceResult<string>> {
  const { data, error } = await client.auth.getSession();
  const { session } = data;
  // Nobody was there to renew it. The person is still signed in, and the message can wait.
  if (isAuthRetryableFetchError(error)) throw error;
  if (error || !session?.access_token) return refuse('Sign in before sending messages.');
  if (session.expires_at !== undefined && session.expires_at * 1_000 - Date.now() < soon) {
    const renewed = await client.auth.refreshSession();
    const isExpired = renewed.error && !isAuthRetryableFetchError(renewed.error);
    if (isExpired) return refuse('Your session expired. Sign in again before sending messages.');
  }
  // Whether the session still holds, the backend says with its answer to the message: to ask before would cost a round trip.
  return { ok: true, data: session.user.id };
}
