import type { SupabaseClient } from '@supabase/supabase-js';
import { requestDiscipline } from '#core/backend/requestDiscipline.ts';

export interface ProfileRow {
  readonly id: string;
  readonly display_name: string | null;
  readonly username: string | null;
  readonly avatar_url: string | null;
}

/** In milliseconds. */
const moment = 1_000;

/** The lists of creators and of their next streams ask for the same people, one just after the other. */
export async function readProfiles(client: SupabaseClient, ids: readonly string[]): Promise<readonly ProfileRow[]> {
  if (!ids.length) return [];
  const read = async (): Promise<readonly ProfileRow[]> => {
    const { data } = await client.from('profiles').select('id, display_name, username, avatar_url').in('id', ids);
    return data ?? [];
  };
  const key = `publisher-profiles:${ids.join()}`;
  return requestDiscipline.share(key, moment, read, { cacheIf: people => people.length > 0 });
}
