import type { SupabaseClient } from '@supabase/supabase-js';
import { readAccessToken } from './readAccessToken.ts';

/** Calls a procedure in this person's name or not at all, even if somebody else signs in at this moment. For `ask`. */
export async function callRpcAsSessionUser(
  client: SupabaseClient,
  userId: string | undefined,
  procedure: string,
  args: object,
) {
  const token = await readAccessToken(client, userId);
  if (!token) return { data: null, error: { code: 'AUTH_REQUIRED' } };
  return client.rpc(procedure, args).setHeader('Authorization', `Bearer ${token}`);
}
