import type { SupabaseClient } from '@supabase/supabase-js';
import { runAt } from '../state/runAt.ts';
import { authLockName, authLockTimeout, withAuthLock } from './authLock.ts';
import type { RememberedSessionStorage } from './rememberedSessionStorage.ts';
import { readSessionIdentity } from './session/accessToken.ts';
import { readPolicyReply } from './session/policyReply.ts';

export interface SessionPolicyOptions {
  /** The backend's. */
  origin: string;
  publicKey: string;
  transport: typeof fetch;
  storageKey: string;
  storage: RememberedSessionStorage;
  now?: () => number;
}

/** Holds a sign-in to the server's rules: how long it lives, and that it ends when the server says so. */
export interface SessionPolicySync {
  /** Passes requests on and notices replies that end the sign-in. */
  fetch: typeof fetch;
  touchOnUserActivity(): Promise<void>;
  bind(client: Pick<SupabaseClient, 'auth'>): void;
}

interface SignIn {
  readonly identity: string;
  token: string;
  /** The server has accepted this sign-in. */
  configured: boolean;
  pending: boolean;
  lastActivityAttempt: number;
  stopWatching?: () => void;
  signingOut: boolean;
}

const callTimeout = 4_000;
const activityInterval = 60_000;

export function createSessionPolicySync(options: SessionPolicyOptions): SessionPolicySync {
  const { origin, publicKey, transport, storageKey, storage, now = Date.now } = options;
  let client: Pick<SupabaseClient, 'auth'> | undefined;
  let current: SignIn | undefined;

  const locked = <T>(operation: () => Promise<T>) => withAuthLock(authLockName(storageKey), authLockTimeout, operation);

  async function askServer(signIn: SignIn, kind: 'configure' | 'touch', lockHeld = false): Promise<void> {
    signIn.pending = true;
    try {
      const ended = await applyAnswer(signIn, kind, lockHeld);
      if (ended && signIn === current) signOutLocally(signIn);
    } catch {
      // Without an answer the sign-in stays as it is; the next activity asks again.
    } finally {
      signIn.pending = false;
    }
    if (signIn === current && !signIn.signingOut) watchExpiry(signIn);
  }

  /** True when the sign-in is over. */
  async function applyAnswer(signIn: SignIn, kind: 'configure' | 'touch', lockHeld: boolean): Promise<boolean> {
    const { platform, remember } = storage.policy();
    const reply = await transport(`${origin}/rest/v1/rpc/${kind}_my_auth_session_v1`, {
      method: 'POST',
      credentials: 'omit',
      redirect: 'error',
      signal: AbortSignal.timeout(callTimeout),
      headers: { apikey: publicKey, Authorization: `Bearer ${signIn.token}`, 'Content-Type': 'application/json' },
      body: JSON.stringify(kind === 'configure' ? { p_platform: platform, p_remember: remember } : {}),
    });
    const answer = await readPolicyReply(reply);
    if (signIn !== current || !answer) return false;
    if (answer === 'terminal') return true;
    const keep = () => storage.syncServerPolicy(signIn.identity, answer, kind === 'touch');
    const kept = await (lockHeld ? keep() : locked(keep));
    if (kept) signIn.configured = true;
    return !kept;
  }

  function watchExpiry(signIn: SignIn): void {
    const expiry = storage.localExpiry();
    signIn.stopWatching?.();
    if (expiry === null || typeof window === 'undefined') return;
    const look = async () => {
      if (signIn !== current) return;
      // Where the lock can't be had, the next activity looks again.
      const stored = await locked(() => storage.currentSession(signIn.identity)).catch(() => null);
      if (signIn !== current || signIn.signingOut) return;
      if (stored === 'missing') signOutLocally(signIn);
      if (stored === 'present') watchExpiry(signIn);
    };
    signIn.stopWatching = runAt(expiry, look, now);
  }

  function signOutLocally(signIn: SignIn): void {
    if (signIn !== current || signIn.signingOut) return;
    signIn.signingOut = true;
    signIn.stopWatching?.();
    // The caller may hold the lock that signing out needs.
    setTimeout(async () => {
      const done = await leave(signIn).catch(() => false);
      // The client keeps a session that it could not sign out: the next verdict or activity tries again.
      if (!done) signIn.signingOut = false;
    });
  }

  async function leave(signIn: SignIn): Promise<boolean> {
    const stored = await locked(() => storage.currentSession(signIn.identity));
    if (signIn !== current || stored === 'changed' || !client) return true;
    const { error } = await client.auth.signOut({ scope: 'local' });
    return !error;
  }

  async function followSession(event: string, token: string | undefined): Promise<void> {
    if (event === 'SIGNED_OUT' || !token) {
      current?.stopWatching?.();
      current = undefined;
      return;
    }
    const identity = readSessionIdentity(token);
    if (!identity) return;
    if (current?.identity !== identity) {
      current?.stopWatching?.();
      current = {
        identity,
        token,
        configured: false,
        pending: false,
        lastActivityAttempt: Number.NEGATIVE_INFINITY,
        signingOut: false,
      };
    }
    current.token = token;
    // The client tells of a sign-in while it holds the lock.
    if (!current.configured && !current.signingOut && !current.pending) await askServer(current, 'configure', true);
  }

  async function touchOnUserActivity(): Promise<void> {
    const signIn = current;
    if (!signIn || signIn.signingOut || signIn.pending) return;
    if (Math.abs(now() - signIn.lastActivityAttempt) < activityInterval) return;
    signIn.lastActivityAttempt = now();
    if (!signIn.configured) await askServer(signIn, 'configure');
    if (signIn === current && signIn.configured && !signIn.signingOut) await askServer(signIn, 'touch');
  }

  return {
    touchOnUserActivity,
    async fetch(input, init) {
      const reply = await transport(input, init);
      const signIn = current;
      if (signIn && !signIn.signingOut && reply.status === 401 && isRequestOf(signIn, origin, input, init)) {
        if ((await readPolicyReply(reply.clone())) === 'terminal') signOutLocally(signIn);
      }
      return reply;
    },
    bind(boundClient) {
      client = boundClient;
      boundClient.auth.onAuthStateChange((event, session) => followSession(event, session?.access_token));
      if (typeof document === 'undefined') return;
      const onActivity = (event: Event) => {
        if (event.isTrusted && document.visibilityState === 'visible') void touchOnUserActivity();
      };
      for (const kind of ['pointerdown', 'keydown', 'wheel', 'touchstart']) {
        document.addEventListener(kind, onActivity, { passive: true });
      }
    },
  };
}

function isRequestOf(signIn: SignIn, origin: string, input: RequestInfo | URL, init?: RequestInit): boolean {
  const request = input instanceof Request ? input : null;
  if (URL.parse(request?.url ?? String(input))?.origin !== origin) return false;
  const headers = new Headers(init?.headers ?? request?.headers);
  const token = headers.get('Authorization')?.replace(/^Bearer /i, '');
  return readSessionIdentity(token) === signIn.identity;
}
