import type { SupabaseClient, User } from '@supabase/supabase-js';
import { ask } from '#core/backend/ask.ts';
import { failure } from '#core/values/serviceResult.ts';
import { refuse } from '../../auth/authErrorMap.ts';
import type { AuthResult } from '../../auth/authResult.ts';
import type { SocialProvider } from '../socialProviders.ts';

export interface ExternalIdentity {
  readonly provider: string;
  readonly linked_at: string | null;
  readonly last_used_at: string | null;
}

/** Fresh from the server: what others share for a while would not know of a provider that was just linked. */
export async function readUser(
  { auth }: SupabaseClient,
  signInAgain: string,
): Promise<AuthResult<{ user: User; token: string }>> {
  const { session } = (await auth.getSession()).data;
  if (!session) return refuse('AUTH_SESSION_FAILED', signInAgain);
  const { data, error } = await auth.getUser(session.access_token);
  if (!error) return { ok: true, data: { user: data.user, token: session.access_token } };
  // A server that is out of reach or in trouble has not ended the session.
  const isUnreachable = !error.status || error.status >= 500;
  return isUnreachable ? refuse('AUTH_NETWORK_ERROR') : refuse('AUTH_SESSION_FAILED', signInAgain);
}

const unread = failure('AUTH_PROVIDER_FAILED', 'The connected providers could not be read.');

/** Those that the gateway looks after. */
export async function listExternalIdentities(client: SupabaseClient): Promise<AuthResult<readonly ExternalIdentity[]>> {
  const answer = await ask(
    () => client,
    () => client.rpc('list_my_social_auth_external_identities'),
    unread,
    (rows: unknown): ExternalIdentity[] => (Array.isArray(rows) ? rows : []),
  );
  if (answer.ok || answer.error.code === 'NOT_OFFERED') return { ok: true, data: answer.ok ? answer.data : [] };
  return answer.error.code === 'NETWORK' ? refuse('AUTH_NETWORK_ERROR') : unread;
}

/** Whether somebody could still sign in without this provider. */
export function hasOtherWayIn(user: User, external: readonly ExternalIdentity[], provider: SocialProvider): boolean {
  const { identities = [], email, app_metadata } = user;
  const hasPassword =
    identities.some(identity => identity.provider === 'email') ||
    Boolean(email && !app_metadata.zuvan_external_identity);
  return hasPassword || listLinked(user, external).some(linked => linked !== provider);
}

export const listLinked = ({ identities = [] }: User, external: readonly ExternalIdentity[]): string[] =>
  [...identities, ...external].map(identity => identity.provider.trim().toLowerCase()).filter(name => name !== 'email');
