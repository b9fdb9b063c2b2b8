import type { SupabaseClient } from '@supabase/supabase-js';
import { type BulkReply, readAllRows, readByIds } from '#core/backend/bulkReads.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import type { AudioItemType, AudioReactionSummary } from '../audioRecords.ts';
import type { AudioFacts } from './audioRows.ts';

interface Covered {
  readonly id: string;
  readonly cover_url: string | null;
  readonly cover_storage_path: string | null;
}

const lifetimeSeconds = 3_600;
/** An address stays the same until shortly before it ends, so that no picture loads twice. */
const keptFor = (lifetimeSeconds - 300) * 1_000;

/** A few kilobytes can hold a picture that takes a window seconds to draw whole. The storage signs these one by one. */
const shownSize = { width: 1_280, height: 1_280, resize: 'contain' } as const;

const reactionsOf = {
  radio_session: { table: 'radio_session_reactions', column: 'radio_session_id' },
  podcast_episode: { table: 'podcast_episode_reactions', column: 'episode_id' },
} as const;

type Facts =
  { readonly error: null; readonly of: (row: Covered) => AudioFacts } | Exclude<BulkReply<unknown>, { error: null }>;

/** What people have to do with these, and their pictures, of which one that can't be read is left out. */
export async function readFacts(
  { client, requests }: { client: SupabaseClient; requests: ServiceBackend['requests'] },
  type: AudioItemType,
  rows: readonly Covered[],
  userId: string | undefined,
): Promise<Facts> {
  const ids = rows.map(({ id }) => id);
  const covers = [...new Set(rows.flatMap(row => row.cover_storage_path ?? []))];
  const { table, column } = reactionsOf[type];
  const [reactions, saved, addresses] = await Promise.all([
    readByIds<Reaction>(ids, slice =>
      readAllRows<Reaction>((from, to) =>
        client
          .from(table)
          .select<string, Reaction>(`${column}, emoji, user_id`)
          .in(column, slice)
          .order('created_at')
          .order('user_id')
          .order('emoji')
          .range(from, to),
      ),
    ),
    readByIds<{ item_id: string }>(ids, slice =>
      client.from('saved_audio_items').select('item_id').eq('item_type', type).in('item_id', slice),
    ),
    signCovers(client, requests, covers),
  ]);
  if (reactions.error) return reactions;
  if (saved.error) return saved;
  const given = Map.groupBy(reactions.data, reaction => reaction[column]);
  const savedIds = new Set(saved.data.map(({ item_id }) => item_id));
  const of = ({ id, cover_url, cover_storage_path }: Covered): AudioFacts => ({
    coverUrl: (cover_storage_path && addresses.get(cover_storage_path)) || cover_url,
    reactionSummary: summarize(given.get(id) ?? [], userId),
    isSavedByCurrentUser: savedIds.has(id),
  });
  return { error: null, of };
}

async function signCovers(
  client: SupabaseClient,
  requests: ServiceBackend['requests'],
  paths: readonly string[],
): Promise<ReadonlyMap<string, string>> {
  const files = client.storage.from('audio-covers');
  const addresses = new Map<string, string>();
  await Promise.all(
    paths.map(async path => {
      const sign = async () =>
        (await files.createSignedUrl(path, lifetimeSeconds, { transform: shownSize })).data?.signedUrl;
      const key = `audio-cover:${path}`;
      const address = await requests.share<string | undefined>(key, keptFor, sign, { cacheIf: Boolean });
      if (address) addresses.set(path, address);
    }),
  );
  return addresses;
}

interface Reaction {
  readonly radio_session_id?: string;
  readonly episode_id?: string;
  readonly emoji: string;
  readonly user_id: string;
}

/** Each emoji once, in the order in which they came. */
const summarize = (given: readonly Reaction[], userId: string | undefined): AudioReactionSummary[] =>
  [...Map.groupBy(given, ({ emoji }) => emoji)].map(([emoji, those]) => ({
    emoji,
    count: those.length,
    reactedByCurrentUser: those.some(({ user_id }) => user_id === userId),
  }));
