import type { SupabaseClient } from '@supabase/supabase-js';
import { readAllRows } from '#core/backend/bulkReads.ts';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import { isStoredCategory } from '../../rules/channelCategories.ts';

/**
 * Asks for what live news never tell: that a channel is closed to the person now, how categories are called and ordered,
 * and that a time-out has ended. What can't be read counts as unchanged.
 */
export async function hasQuietlyChanged(
  client: SupabaseClient,
  { id: communityId, categories, ownTimeout }: WorkspaceCommunity,
): Promise<boolean> {
  if (ownTimeout) return true;
  const [channels, stored] = await Promise.all([
    readAllRows<{ id: string }>((from, to) =>
      client.from('channels').select('id').eq('community_id', communityId).order('id').range(from, to),
    ),
    client.from('channel_categories').select('id, name, position').eq('community_id', communityId),
  ]);
  if (channels.error || stored.error) return false;
  const known = categories.filter(isStoredCategory).map(({ id, name, position }) => [id, name, position].join());
  return (
    isOther(
      channels.data.map(({ id }) => id),
      categories.flatMap(category => category.channels.map(({ id }) => id)),
    ) ||
    isOther(
      stored.data.map(({ id, name, position }) => [id, name, position].join()),
      known,
    )
  );
}

const isOther = (found: readonly string[], known: readonly string[]) =>
  found.length !== known.length || new Set([...found, ...known]).size !== known.length;
