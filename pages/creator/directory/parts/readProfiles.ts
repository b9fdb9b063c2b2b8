import type { SupabaseClient } from '@supabase/supabase-js';
import { requestDiscipline } from '#core/backend/requestDiscipline.ts';

export interface ProfileRow {
  readonly id: string;
  readonly display_name: string | null;
  readonly username: string | null;
  readonly avatar_url: string | null;
}

/** The lists of creators and of their next streams ask for the same people at once. */
export async function readProfiles(client: SupabaseClient, ids: readonly string[]): Promise<readonly ProfileRow[]> {
  if (!ids.length) return [];
  return requestDiscipline.share(`publisher-profiles:${ids.join()}`, 0, async () => {
    const { data } = await client.from('profiles').select('id, display_name, username, avatar_url').in('id', ids);
    return data ?? [];
  });
}
