import type { SupabaseClient } from '@supabase/supabase-js';

/**
 * Calls a procedure for one person only: it answers null when somebody else is signed in, before or after the call, and
 * when it fails.
 */
export async function callRpcAsSessionUser<Data = unknown>(
  client: SupabaseClient | null,
  userId: string,
  procedure: string,
  args: object = {},
): Promise<Data | null> {
  const readSession = async () => {
    const session = (await client?.auth.getSession())?.data.session;
    return session?.user.id === userId ? session : undefined;
  };
  try {
    const session = await readSession();
    if (!client || !session) return null;
    const { data, error } = await client
      .rpc(procedure, args)
      .setHeader('Authorization', `Bearer ${session.access_token}`);
    return error || !(await readSession()) ? null : data;
  } catch {
    return null;
  }
}
