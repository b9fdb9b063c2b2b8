import { isAuthRetryableFetchError, type SupabaseClient } from '@supabase/supabase-js';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

const soon = 120_000;

const refuse = (message: string) => failure('AUTH_REQUIRED', message);

/** Answers who sends. A session that is about to end is renewed first. */
export async function ensureSendSession(client: SupabaseClient): Promise<ServiceResult<string>> {
  const { data, error } = await client.auth.getSession();
  const { session } = data;
  if (error || !session?.access_token) return refuse('Sign in before sending messages.');
  const isEnding = session.expires_at !== undefined && session.expires_at * 1_000 - Date.now() < soon;
  const { data: found, error: refused } = isEnding ? await client.auth.refreshSession() : await client.auth.getUser();
  // Nobody has to sign in again because a network is down: the send itself says so, and can be repeated.
  if (isAuthRetryableFetchError(refused)) return { ok: true, data: session.user.id };
  if (!refused && found.user) return { ok: true, data: found.user.id };
  const message = isEnding
    ? 'Your session expired. Sign in again before sending messages.'
    : 'Sign in before sending messages.';
  return refuse(message);
}
