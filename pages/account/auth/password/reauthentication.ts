import type { SupabaseClient } from '@supabase/supabase-js';
import { ask } from '#core/backend/ask.ts';
import { getAuthSessionBindingKey } from '#core/backend/sessionBinding.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure } from '#core/values/serviceResult.ts';
import { refuse } from '../authErrorMap.ts';
import type { AuthService } from '../authService.ts';
import { createAuthSessionsClient, type PasswordStatus } from '../authSessionsClient.ts';
import { type AuthBackend, requireAuthBackend } from '../session/authBackend.ts';
import { checkNewPassword, updatePassword } from './updatePassword.ts';

type Reauthenticating = Pick<AuthService, 'reauthenticateCurrentUser' | 'changeCurrentPassword'>;

const longestPassword = 1_024;
const unmarked = failure('REAUTHENTICATION_FAILED', 'The password could not be checked.');

export function createReauthentication(backend: AuthBackend): Reauthenticating {
  const reauthenticateCurrentUser: AuthService['reauthenticateCurrentUser'] = password =>
    requireAuthBackend(backend, async client => {
      const outcome = await checkPassword(client, password).catch(() => 'unavailable' as const);
      if (outcome === 'unavailable') return refuse('AUTH_SESSION_EXPIRED', 'Your session could not be verified.');
      if (outcome !== 'verified') {
        return refuse('AUTH_INVALID_CREDENTIALS', 'Verify your current password to continue.');
      }
      return { ok: true, data: { reauthenticatedAt: new Date().toISOString(), provider: 'supabase' } };
    });

  return {
    reauthenticateCurrentUser,

    async changeCurrentPassword(currentPassword, newPassword) {
      const unusable = checkNewPassword(newPassword);
      if (unusable) return unusable;
      if (newPassword === currentPassword) {
        return refuse('AUTH_INVALID_INPUT', 'Choose a new password that differs from your current password.');
      }
      const known = await reauthenticateCurrentUser(currentPassword ?? undefined);
      if (!known.ok) return known;
      return requireAuthBackend(backend, async client => {
        const message = 'Password changed and other sessions revoked.';
        return (
          (await updatePassword(client, newPassword)) ?? {
            ok: true,
            data: { provider: 'supabase', message, sessionsRevoked: true },
          }
        );
      });
    },
  };
}

const hasExpiry = ({ expiresAt }: Readonly<Record<string, unknown>>) =>
  typeof expiresAt === 'string' && !Number.isNaN(Date.parse(expiresAt));

/** Without a password it asks whether one was given lately. */
async function checkPassword(client: SupabaseClient, password?: string): Promise<PasswordStatus | 'wrongPassword'> {
  const { session } = (await client.auth.getSession()).data;
  const key = session && getAuthSessionBindingKey(session);
  if (!key) return 'unavailable';
  if (password === undefined) return createAuthSessionsClient(client, key).passwordStatus();
  if (!password || password.length > longestPassword) return 'wrongPassword';

  const headers = { Authorization: `Bearer ${session.access_token}` };
  const answer = await ask(
    () => client,
    ({ functions }) => functions.invoke<unknown>('session-reauthentication', { body: { password }, headers }),
    unmarked,
    reply => (isRecord(reply) && reply.ok === true && reply.required === false && hasExpiry(reply)) || undefined,
  );
  const { data: now } = await client.auth.getSession();
  if (!now.session || getAuthSessionBindingKey(now.session) !== key) return 'unavailable';
  if (answer.ok) return 'verified';
  return answer.error.code === 'AUTH_INVALID_CREDENTIALS' ? 'wrongPassword' : 'unavailable';
}
