import type { SupabaseClient } from '@supabase/supabase-js';
import { readByIds } from '#core/backend/bulkReads.ts';
import type { AudioItemType, AudioReaction } from '../audioRecords.ts';
import type { AudioFacts } from './audioRows.ts';

interface Covered {
  readonly id: string;
  readonly cover_url: string | null;
  readonly cover_storage_path: string | null;
}

const lifetimeSeconds = 3_600;

const reactionsOf = {
  radio_session: { table: 'radio_session_reactions', column: 'radio_session_id' },
  podcast_episode: { table: 'podcast_episode_reactions', column: 'episode_id' },
} as const;

/** What people have to do with these, and their pictures. What can't be read is left out. */
export async function readFacts(
  client: SupabaseClient,
  type: AudioItemType,
  rows: readonly Covered[],
  userId: string | undefined,
): Promise<(row: Covered) => AudioFacts> {
  const ids = rows.map(({ id }) => id);
  const covers = rows.flatMap(row => row.cover_storage_path ?? []);
  const { table, column } = reactionsOf[type];
  const [reactions, saved, signed] = await Promise.all([
    readByIds<Reaction>(ids, slice =>
      client.from(table).select<string, Reaction>(`${column}, emoji, user_id`).in(column, slice).order('created_at'),
    ),
    readByIds<{ item_id: string }>(ids, slice =>
      client.from('saved_audio_items').select('item_id').eq('item_type', type).in('item_id', slice),
    ),
    covers.length ? client.storage.from('audio-covers').createSignedUrls(covers, lifetimeSeconds) : undefined,
  ]);
  const given = Map.groupBy(reactions.data, reaction => reaction[column]);
  const savedIds = new Set(saved.data.map(({ item_id }) => item_id));
  const addresses = new Map(signed?.data?.map(({ path, signedUrl }) => [path, signedUrl]));
  return ({ id, cover_url, cover_storage_path }) => ({
    coverUrl: addresses.get(cover_storage_path) || cover_url,
    reactionSummary: summarize(given.get(id) ?? [], userId),
    isSavedByCurrentUser: savedIds.has(id),
  });
}

interface Reaction {
  readonly radio_session_id?: string;
  readonly episode_id?: string;
  readonly emoji: string;
  readonly user_id: string;
}

/** Each emoji once, in the order in which they came. */
const summarize = (given: readonly Reaction[], userId: string | undefined): AudioReaction[] =>
  [...Map.groupBy(given, ({ emoji }) => emoji)].map(([emoji, those]) => ({
    emoji,
    count: those.length,
    reactedByCurrentUser: those.some(({ user_id }) => user_id === userId),
  }));
