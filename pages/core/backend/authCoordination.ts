import { AuthClient, type SupabaseClient, type UserResponse } from '@supabase/supabase-js';
import { authLockName, authLockTimeout, withAuthLock } from './authLock.ts';

export type TokenVerifier = (accessToken: string) => Promise<UserResponse>;

const signInMethods = ['signUp', 'signInAnonymously', 'signInWithPassword', 'signInWithIdToken', 'verifyOtp'];
const coordinated = new WeakMap<object, string>();

/**
 * Changes the client: signing in and up runs as a whole under the lock that the client's own session work takes, and a
 * given access token is checked by the verifier instead of the client.
 */
export function coordinateAuthLocks<Client extends Pick<SupabaseClient, 'auth'>>(
  client: Client,
  storageKey: string,
  verify: TokenVerifier,
): Client {
  if (!storageKey) throw new Error('AUTH_STORAGE_KEY_REQUIRED');
  if (typeof verify !== 'function') throw new Error('AUTH_ISOLATED_VERIFIER_REQUIRED');
  const known = coordinated.get(client);
  if (known === storageKey) return client;
  if (known) throw new Error('AUTH_COORDINATION_KEY_CHANGED');

  const auth = client.auth as unknown as Record<string, (...parameters: unknown[]) => Promise<unknown>>;
  const methods = [...signInMethods, 'getUser'].map(name => [name, auth[name]] as const);
  for (const [name, method] of methods) {
    if (typeof method !== 'function') throw new Error('AUTH_SDK_METHOD_MISSING');
    const run = method.bind(client.auth);
    auth[name] =
      name === 'getUser'
        ? (token, ...rest) => (typeof token === 'string' && token ? verify(token) : run(token, ...rest))
        : (...parameters) => withAuthLock(authLockName(storageKey), authLockTimeout, () => run(...parameters));
  }
  coordinated.set(client, storageKey);
  return client;
}

export const isAuthCoordinated = (value: unknown): boolean =>
  typeof value === 'object' && value !== null && coordinated.has(value);

/**
 * Asks the server about a token through a client of its own, so that neither session nor lock are touched. Whoever asks
 * while the same question is under way shares its answer: several do at every start.
 */
export function createIsolatedTokenVerifier(
  backendUrl: string,
  publicKey: string,
  fetch: typeof globalThis.fetch,
): TokenVerifier {
  const running = new Map<string, Promise<UserResponse>>();

  async function ask(accessToken: string): Promise<UserResponse> {
    // A whole client would also listen to the page for its realtime connection, and never stop.
    const auth = new AuthClient({
      url: `${backendUrl}/auth/v1`,
      headers: { apikey: publicKey },
      fetch,
      persistSession: false,
      autoRefreshToken: false,
      detectSessionInUrl: false,
      // Clients that share a key warn of each other.
      storageKey: `token-check-${crypto.randomUUID()}`,
    });
    try {
      const { error } = await auth.initialize();
      return error ? { data: { user: null }, error } : await auth.getUser(accessToken);
    } finally {
      running.delete(accessToken);
      await auth.dispose();
    }
  }

  return accessToken => {
    const answer = running.get(accessToken) ?? ask(accessToken);
    running.set(accessToken, answer);
    return answer;
  };
}
