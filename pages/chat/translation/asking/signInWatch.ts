/*
 * Follows the sign-in of the page's current client and reports through onChange when earlier
 * answers should be dropped. `bind` attaches to the client and may be called repeatedly;
 * `readIdentity` gives a confirmed identity to ask with, and `isCurrent` checks afterwards that it
 * still holds.
 */
import type { Session, SupabaseClient } from '@supabase/supabase-js';
import { type AuthSessionBindingKey, getAuthSessionBindingKey } from '#core/backend/sessionBinding.ts';

/** For whom a text is translated. */
export interface TranslationIdentity {
  readonly client: SupabaseClient;
  readonly accessToken: string;
  readonly sessionKey: AuthSessionBindingKey;
}

/** Knows who is signed in, and tells when answers for them no longer count. */
export function createSignInWatch(getClient: () => SupabaseClient | null, onChange: () => void) {
  // A key of undefined means that no event has come yet, null that nobody is signed in.
  let bound: { readonly client: SupabaseClient; key: AuthSessionBindingKey | null | undefined } | undefined;
  let stop = () => {};

  /** The page's client may be another than before. */
  function bind() {
    const client = getClient();
    // The same client keeps its subscription, so calling again costs nothing.
    if (client === (bound?.client ?? null)) return;
    stop();
    const current = client ? { client, key: undefined as AuthSessionBindingKey | null | undefined } : undefined;
    const isFirst = !bound;
    bound = current;
    // Without a client bound before, there are no earlier answers to drop.
    if (!isFirst) onChange();
    if (!current) return;
    const { data } = current.client.auth.onAuthStateChange((event, session) => {
      const key = session && getAuthSessionBindingKey(session);
      const isKnown = current.key !== undefined;
      // A refreshed token counts as a change even under the same key, since isCurrent compares the
      // access token as well.
      const isSame = key === current.key && event !== 'SIGNED_OUT' && event !== 'TOKEN_REFRESHED';
      current.key = key;
      // Nobody had an answer before the first event, which only says who is there.
      if (isKnown && !isSame) onChange();
    });
    stop = () => data.subscription.unsubscribe();
  }

  async function readSession(client: SupabaseClient): Promise<Session | null> {
    const { data, error } = await client.auth.getSession();
    return error ? null : data.session;
  }

  // The client is compared after the session has been read, so a swap during the wait is noticed
  // too.
  async function isCurrent({ client, accessToken, sessionKey }: TranslationIdentity): Promise<boolean> {
    const session = await readSession(client);
    return (
      getClient() === client &&
      session?.access_token === accessToken &&
      getAuthSessionBindingKey(session) === sessionKey
    );
  }

  return {
    bind,
    isCurrent,
    async readIdentity(): Promise<TranslationIdentity | null> {
      const client = getClient();
      const session = client && (await readSession(client));
      const sessionKey = session && getAuthSessionBindingKey(session);
      // `expires_at` is in seconds, Date.now() in milliseconds.
      const isOver = session?.expires_at !== undefined && session.expires_at * 1_000 <= Date.now();
      if (!client || !session || !sessionKey || isOver) return null;
      // The stored session alone is not enough: the auth server must name the same user for the
      // token. The sign-in may change during that wait, hence the last check.
      const { data } = await client.auth.getUser(session.access_token);
      const identity = { client, accessToken: session.access_token, sessionKey };
      return data.user?.id === session.user.id && (await isCurrent(identity)) ? identity : null;
    },
  };
}
