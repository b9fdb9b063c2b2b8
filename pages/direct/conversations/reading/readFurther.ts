import type { PostgrestError, SupabaseClient } from '@supabase/supabase-js';
import { readByIds } from '#core/backend/bulkReads.ts';
import type { DirectConversationRow } from '../../records/directConversation.ts';

interface ProfileRow {
  id: string;
  display_name: string | null;
  username: string | null;
}

/** Conversations that the backend's list no longer reaches, as it may end after the latest fifty. */
export async function readFurther(
  client: SupabaseClient,
  userId: string,
  ids: readonly string[],
): Promise<{ rows: DirectConversationRow[]; error: PostgrestError | null }> {
  if (!ids.length) return { rows: [], error: null };
  const peers = await readByIds<{ conversation_id: string; user_id: string }>(ids, slice =>
    client
      .from('direct_conversation_participants')
      .select('conversation_id, user_id')
      .in('conversation_id', slice)
      .neq('user_id', userId),
  );
  const profiles = await readByIds<ProfileRow>(
    peers.data.map(peer => peer.user_id),
    slice => client.from('profiles').select('id, display_name, username').in('id', slice),
  );
  const lasts = await Promise.all(
    peers.data.map(({ conversation_id }) =>
      client
        .from('direct_messages')
        .select('body, created_at')
        .eq('conversation_id', conversation_id)
        .is('deleted_at', null)
        .order('created_at', { ascending: false })
        .limit(1),
    ),
  );
  const rows = peers.data.flatMap(({ conversation_id: id, user_id }, index): DirectConversationRow[] => {
    const person = profiles.data.find(profile => profile.id === user_id);
    if (!person) return [];
    const last = lasts[index]?.data?.[0];
    return [
      {
        id,
        participant_user_id: user_id,
        participant_name: person.display_name ?? person.username ?? '',
        participant_username: person.username,
        participant_status_text: null,
        last_message_preview: last?.body ?? '',
        updated_at: last?.created_at ?? new Date(0).toISOString(),
        unread_count: 0,
      },
    ];
  });
  return { rows, error: peers.error ?? profiles.error ?? lasts.find(({ error }) => error)?.error ?? null };
}
