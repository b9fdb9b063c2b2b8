import type { SupabaseClient } from '@supabase/supabase-js';
import { findTokenOwner } from '../../backend/tokenOwner.ts';

/**
 * The access token of this account's session, which the backend has just confirmed; null when anybody else, or nobody,
 * is signed in. Send it along with the request itself: the client's own token may be another's by then.
 */
export async function resolveAccountWriteSession({ auth }: SupabaseClient, userId: string): Promise<string | null> {
  const readToken = async () => {
    const { session } = (await auth.getSession()).data;
    return session?.user.id === userId ? session.access_token : null;
  };
  const token = await readToken();
  if (!token) return null;
  return (await findTokenOwner(auth, token)) === userId && (await readToken()) ? token : null;
}
