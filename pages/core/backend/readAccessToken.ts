import type { SupabaseClient } from '@supabase/supabase-js';

/**
 * For calls that may be made in nobody else's name, even if another person signs in meanwhile. Undefined unless the
 * expected person is signed in.
 */
export async function readAccessToken(client: SupabaseClient, expectedUserId?: string): Promise<string | undefined> {
  const { session } = (await client.auth.getSession()).data;
  return expectedUserId === undefined || expectedUserId === session?.user.id ? session?.access_token : undefined;
}
