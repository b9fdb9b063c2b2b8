import type { SupabaseClient } from '@supabase/supabase-js';

export interface ProfileRow {
  readonly id: string;
  readonly display_name: string | null;
  readonly username: string | null;
  readonly avatar_url: string | null;
}

export async function readProfiles(client: SupabaseClient, ids: readonly string[]): Promise<readonly ProfileRow[]> {
  if (!ids.length) return [];
  const { data } = await client.from('profiles').select('id, display_name, username, avatar_url').in('id', ids);
  return data ?? [];
}
