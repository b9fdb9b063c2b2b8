import type { Session, SupabaseClient } from '@supabase/supabase-js';
import { type AuthSessionBindingKey, getAuthSessionBindingKey } from './sessionBinding.ts';
import { findTokenOwner } from './tokenOwner.ts';

/** In whose name something is asked, and in which sign-in, so that its answer counts for nobody else. */
export interface RequestIdentity {
  readonly client: SupabaseClient;
  readonly accessToken: string;
  readonly sessionKey: AuthSessionBindingKey;
}

/** Tells when answers for the session of before no longer count; answers the function that ends it. */
export function followSession(client: SupabaseClient, onChange: () => void): () => void {
  let known: AuthSessionBindingKey | null | undefined;
  const { data } = client.auth.onAuthStateChange((event, session) => {
    const key = session && getAuthSessionBindingKey(session);
    // Nobody had an answer before the first event, which only says who is there.
    const isFirst = known === undefined;
    const isSame = key === known && event !== 'SIGNED_OUT' && event !== 'TOKEN_REFRESHED';
    known = key;
    if (!isFirst && !isSame) onChange();
  });
  return () => data.subscription.unsubscribe();
}

async function readSession(client: SupabaseClient): Promise<Session | null> {
  const { data, error } = await client.auth.getSession();
  return error ? null : data.session;
}

export async function isCurrent({ client, accessToken, sessionKey }: RequestIdentity): Promise<boolean> {
  const session = await readSession(client);
  return session?.access_token === accessToken && getAuthSessionBindingKey(session) === sessionKey;
}

/** Null where nobody is signed in whom the backend knows, or another person than the expected one. */
export async function readIdentity(client: SupabaseClient, expectedUserId?: string): Promise<RequestIdentity | null> {
  const session = await readSession(client);
  const sessionKey = session && getAuthSessionBindingKey(session);
  const isOver = session?.expires_at !== undefined && session.expires_at * 1_000 <= Date.now();
  if (!session || !sessionKey || isOver) return null;
  if (expectedUserId !== undefined && session.user.id !== expectedUserId) return null;
  const owner = await findTokenOwner(client.auth, session.access_token);
  const identity = { client, accessToken: session.access_token, sessionKey };
  return owner === session.user.id && (await isCurrent(identity)) ? identity : null;
}
