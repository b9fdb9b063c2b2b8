import type { SupabaseClient } from '@supabase/supabase-js';
import { isStoredAlready } from '#core/backend/isStoredAlready.ts';

interface NewRow {
  /** Kept by whoever asks, for another attempt. */
  readonly id: string;
}

/**
 * Stores a row, also when a former attempt got no answer: what was written since then counts. By its id nobody stores it
 * twice, so it goes out once more by itself.
 */
export async function storeNew(client: SupabaseClient, table: string, row: NewRow, written: object) {
  const store = () => client.from(table).insert({ ...row, ...written });
  const first = await store();
  const answer = first.status === 0 ? await store() : first;
  return isStoredAlready(answer.error) ? client.from(table).update(written).eq('id', row.id) : answer;
}
