import type { SupabaseClient } from '@supabase/supabase-js';
import { type AuthSessionBindingKey, getAuthSessionBindingKey } from '#core/backend/sessionBinding.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { isUuid } from '#core/values/isUuid.ts';

/** A device on which somebody is signed in to the account. */
export interface AuthSessionEntry {
  readonly sessionId: string;
  /** This window's own. */
  readonly current: boolean;
  readonly platform: 'web' | 'desktop';
  readonly device: string;
  readonly browser: string;
  readonly lastSeenAt: string;
}

type RevocationResult = { readonly revokedCount: number } | { readonly unavailable: true };
export type PasswordStatus = 'verified' | 'passwordRequired' | 'unavailable';

/** Answers only for the sign-in it was made for: after another one, everything is unavailable. */
export interface AuthSessionsClient {
  list(): Promise<AuthSessionEntry[] | null>;
  revokeOne(sessionId: string): Promise<RevocationResult>;
  revokeOthers(): Promise<RevocationResult>;
  /** Whether the password was given so recently that it needn't be asked for again. */
  passwordStatus(): Promise<PasswordStatus>;
}

export function createAuthSessionsClient(
  client: SupabaseClient,
  expected: AuthSessionBindingKey,
  isCurrent: () => boolean,
): AuthSessionsClient {
  async function readSession() {
    const { data } = await client.auth.getSession();
    const isExpected = isCurrent() && data.session && getAuthSessionBindingKey(data.session) === expected;
    return isExpected ? data.session : null;
  }

  async function call(procedure: string, args?: object): Promise<Record<string, unknown> | null> {
    try {
      const session = await readSession();
      if (!session) return null;
      const { data, error } = await client
        .rpc(procedure, args)
        .setHeader('Authorization', `Bearer ${session.access_token}`);
      const isAnswer = !error && isRecord(data) && data.ok === true && (await readSession());
      return isAnswer ? data : null;
    } catch {
      return null;
    }
  }

  async function revoke(procedure: string, args?: object): Promise<RevocationResult> {
    const revokedCount = (await call(procedure, args))?.revokedCount;
    const isCount = Number.isSafeInteger(revokedCount) && (revokedCount as number) >= 0;
    return isCount ? { revokedCount: revokedCount as number } : { unavailable: true };
  }

  return {
    async list() {
      const sessions = (await call('read_my_auth_sessions_v1'))?.sessions;
      if (!Array.isArray(sessions) || !sessions.every(isEntry)) return null;
      return new Set(sessions.map(({ sessionId }) => sessionId)).size === sessions.length ? sessions : null;
    },
    revokeOne: async sessionId =>
      isUuid(sessionId) ? revoke('revoke_my_auth_session_v1', { p_session_id: sessionId }) : { unavailable: true },
    revokeOthers: () => revoke('revoke_my_other_auth_sessions_v1'),
    async passwordStatus() {
      const required = (await call('read_my_auth_reauth_v1'))?.required;
      if (typeof required !== 'boolean') return 'unavailable';
      return required ? 'passwordRequired' : 'verified';
    },
  };
}

function isEntry(value: unknown): value is AuthSessionEntry {
  if (!isRecord(value)) return false;
  const { sessionId, current, platform, device, browser, lastSeenAt } = value;
  return (
    isUuid(sessionId) &&
    typeof current === 'boolean' &&
    (platform === 'web' || platform === 'desktop') &&
    typeof device === 'string' &&
    typeof browser === 'string' &&
    typeof lastSeenAt === 'string' &&
    !Number.isNaN(Date.parse(lastSeenAt))
  );
}
