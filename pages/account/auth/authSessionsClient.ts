import type { SupabaseClient } from '@supabase/supabase-js';
import { ask } from '#core/backend/ask.ts';
import { type AuthSessionBindingKey, getAuthSessionBindingKey } from '#core/backend/sessionBinding.ts';
import { isCount } from '#core/values/isCount.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { isUuid } from '#core/values/isUuid.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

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

export type PasswordStatus = 'verified' | 'passwordRequired' | 'unavailable';

/** Answers only for the sign-in it was made for: after another one, everything is unavailable. */
export interface AuthSessionsClient {
  list(): Promise<ServiceResult<AuthSessionEntry[]>>;
  revokeOne(sessionId: string): Promise<ServiceResult>;
  /** Answers whether the windows that are open there close at once, or only when they next need their session. */
  revokeOthers(): Promise<ServiceResult<'atOnce' | 'later'>>;
  /** Whether the password was given so recently that it needn't be asked for again. */
  passwordStatus(): Promise<PasswordStatus>;
}

const unavailable = failure('SESSIONS_UNAVAILABLE', 'The open sessions could not be read or changed.');
const untold = failure('DEVICES_NOT_TOLD', 'Other devices could not be told that their sessions have ended.');

export function createAuthSessionsClient(client: SupabaseClient, expected: AuthSessionBindingKey): AuthSessionsClient {
  async function readToken(): Promise<string | undefined> {
    const { session } = (await client.auth.getSession()).data;
    return session && getAuthSessionBindingKey(session) === expected ? session.access_token : undefined;
  }

  async function call<Data>(
    procedure: string,
    args: object,
    read: (reply: Readonly<Record<string, unknown>>) => Data | undefined,
  ): Promise<ServiceResult<Data>> {
    const token = await readToken();
    if (!token) return unavailable;
    const answer = await ask(
      () => client,
      () => client.rpc(procedure, args).setHeader('Authorization', `Bearer ${token}`),
      unavailable,
      (reply: unknown) => (isRecord(reply) && reply.ok === true ? read(reply) : undefined),
    );
    return (await readToken()) ? answer : unavailable;
  }
  const revoke = (procedure: string, args: object = {}) =>
    call(procedure, args, ({ revokedCount }) => (isCount(revokedCount) ? revokedCount : undefined));

  return {
    list: () =>
      call('read_my_auth_sessions_v1', {}, ({ sessions }) => {
        if (!Array.isArray(sessions) || !sessions.every(isEntry)) return undefined;
        return new Set(sessions.map(({ sessionId }) => sessionId)).size === sessions.length ? sessions : undefined;
      }),
    revokeOne: async sessionId =>
      isUuid(sessionId) ? revoke('revoke_my_auth_session_v1', { p_session_id: sessionId }) : unavailable,
    async revokeOthers() {
      const answer = await revoke('revoke_my_other_auth_sessions_v1');
      if (!answer.ok) return answer;
      const told = await ask(
        () => client,
        () => client.rpc('revoke_other_device_sessions'),
        untold,
      );
      return { ok: true, data: told.ok ? 'atOnce' : 'later' };
    },
    async passwordStatus() {
      const answer = await call('read_my_auth_reauth_v1', {}, ({ required }) =>
        typeof required === 'boolean' ? { required } : undefined,
      );
      if (!answer.ok) return 'unavailable';
      return answer.data.required ? 'passwordRequired' : 'verified';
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
