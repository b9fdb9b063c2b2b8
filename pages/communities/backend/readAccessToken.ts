import type { SupabaseClient } from '@supabase/supabase-js';
import { readUserId } from '#core/backend/serviceBackend.ts';

/**
 * For calls that may be made in nobody else's name, even if another person signs in meanwhile. Undefined unless the
 * expected person is signed in.
 */
export async function readAccessToken(client: SupabaseClient, expectedUserId?: string): Promise<string | undefined> {
  const userId = await readUserId(client);
  if (!userId || (expectedUserId !== undefined && expectedUserId !== userId)) return undefined;
  const { session } = (await client.auth.getSession()).data;
  return session?.user.id === userId ? session.access_token : undefined;
}
