import type { PostgrestError, SupabaseClient } from '@supabase/supabase-js';
import { readByIds } from '#core/backend/bulkReads.ts';
import {
  type DirectConversation,
  type DirectConversationRow,
  mapDirectConversation,
  type OwnParticipantRow,
  type ReadReceiptRow,
} from '../../records/directConversation.ts';
import { readFurther } from './readFurther.ts';

const participantColumns =
  'conversation_id, user_id, last_read_at, last_read_message_id, muted_until, archived_at, pinned_at, acceptance_state';

/**
 * Who has accepted whom stands in the participants' rows: without them the reading has failed, as a stranger's request would
 * pass for a conversation. Of the receipts nothing depends.
 */
export async function getDirectConversations(
  client: SupabaseClient,
  userId: string,
  limit: number,
  wanted: readonly string[],
): Promise<{ conversations: DirectConversation[]; error: PostgrestError | null }> {
  const list = await client.rpc('list_direct_conversations', { result_limit: limit });
  const listed: DirectConversationRow[] = list.data ?? [];
  const missing = wanted.filter(id => !list.error && !listed.some(row => row.id === id));
  const further = await readFurther(client, userId, missing);
  const error = list.error ?? further.error;
  const rows = [...listed, ...further.rows];
  const ids = rows.map(({ id }) => id);
  if (error || !ids.length) return { conversations: [], error };
  const [participants, receipts] = await Promise.all([
    readByIds<OwnParticipantRow>(ids, slice =>
      client.from('direct_conversation_participants').select(participantColumns).in('conversation_id', slice),
    ),
    client.rpc('list_direct_read_receipts', { target_conversation_ids: ids }),
  ]);
  if (participants.error) return { conversations: [], error: participants.error };
  const marks = Map.groupBy(participants.data, row => row.conversation_id);
  const read = new Map(((receipts.data ?? []) as ReadReceiptRow[]).map(row => [row.conversation_id, row]));
  const conversations = rows.map(row => {
    const both = marks.get(row.id) ?? [];
    return mapDirectConversation(row, {
      own: both.find(({ user_id }) => user_id === userId),
      peer: both.find(({ user_id }) => user_id !== userId),
      receipt: read.get(row.id),
    });
  });
  return { conversations, error: null };
}
