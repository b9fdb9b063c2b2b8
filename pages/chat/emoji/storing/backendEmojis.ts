import type { SupabaseClient } from '@supabase/supabase-js';
import { readUserId } from '#core/backend/serviceBackend.ts';
import { refusal } from '#core/values/plainResult.ts';
import { type ExpressionKind, signExpressionImages, storeExpression } from '../../expressions/expressionImages.ts';
import type { CommunityEmoji } from '../communityEmoji.ts';
import type { EmojiStore } from './emojiStore.ts';

interface EmojiRow {
  id: string;
  community_id: string;
  name: string;
  image_url: string;
  storage_path: string | null;
  created_by: string;
  created_at: string;
  moderation_status: string;
  disabled_at: string | null;
  deleted_at: string | null;
}

const columns =
  'id, community_id, name, image_url, storage_path, created_by, created_at, moderation_status, disabled_at, deleted_at';

export const emojiKind: ExpressionKind = {
  bucket: 'community-emojis',
  maxBytes: 512 * 1024,
  refusals: {
    size: 'Custom emoji images must be 512 KB or smaller.',
    type: 'Unsupported emoji image type.',
    upload: 'Could not upload custom emoji.',
  },
};

export function createBackendEmojis(getClient: () => SupabaseClient | null): EmojiStore {
  /** Whoever may not change a row is answered with none, and no error. */
  async function change(communityId: string, id: string, changes: Partial<EmojiRow>, failed: string, absent: string) {
    const client = getClient();
    if (!client) return refusal(absent);
    const { data } = await client
      .from('community_emojis')
      .update(changes)
      .match({ community_id: communityId, id })
      .is('deleted_at', null)
      .select('id');
    return data?.length ? ({ ok: true, data: undefined } as const) : refusal(failed);
  }

  return {
    async list(communityId) {
      const client = getClient();
      if (!client) return refusal('Custom emoji storage is unavailable.');
      const { data, error } = await client
        .from('community_emojis')
        .select<string, EmojiRow>(columns)
        .eq('community_id', communityId)
        .is('deleted_at', null)
        .order('created_at');
      if (error) return refusal('Could not load community emojis.');
      return { ok: true, data: await mapRows(client, data) };
    },

    async add({ communityId, name, file, extension, createdBy }) {
      const client = getClient();
      if (!client) return refusal('Custom emoji storage is unavailable.');
      if ((await readUserId(client)) !== createdBy) return refusal('Sign in again before uploading an emoji.');
      const id = crypto.randomUUID();
      const path = `communities/${communityId}/emojis/${id}.${extension}`;
      const row = { id, community_id: communityId, name, image_url: path, storage_path: path, created_by: createdBy };
      return storeExpression(client, emojiKind, { path, file }, async () => {
        const { data, error } = await client
          .from('community_emojis')
          .insert({ ...row, moderation_status: 'active' })
          .select<string, EmojiRow>(columns)
          .single();
        if (data) return { ok: true, data: (await mapRows(client, [data]))[0]! };
        const isTaken = error.code === '23505';
        return refusal(isTaken ? 'Emoji names must be unique in this community.' : 'Could not save custom emoji.');
      });
    },

    setEnabled: (communityId, id, enabled) =>
      change(
        communityId,
        id,
        enabled
          ? { moderation_status: 'active', disabled_at: null }
          : { moderation_status: 'disabled', disabled_at: new Date().toISOString() },
        'Could not update emoji moderation state.',
        'Custom emoji moderation is unavailable.',
      ),

    remove(communityId, id) {
      const now = new Date().toISOString();
      return change(
        communityId,
        id,
        { moderation_status: 'disabled', disabled_at: now, deleted_at: now },
        'Could not delete custom emoji.',
        'Custom emoji deletion is unavailable.',
      );
    },
  };
}

async function mapRows(client: SupabaseClient, rows: readonly EmojiRow[]): Promise<CommunityEmoji[]> {
  const addresses = await signExpressionImages(
    client,
    emojiKind,
    rows.map(row => row.storage_path),
  );
  return rows.map(row => ({
    id: row.id,
    communityId: row.community_id,
    name: row.name,
    imageUrl: addresses.get(row.storage_path) ?? row.image_url,
    createdBy: row.created_by,
    createdAt: row.created_at,
    moderationStatus: row.moderation_status === 'disabled' ? 'disabled' : 'active',
  }));
}
