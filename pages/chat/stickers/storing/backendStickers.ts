import type { SupabaseClient } from '@supabase/supabase-js';
import { readUserId } from '#core/backend/serviceBackend.ts';
import { refusal } from '#core/values/plainResult.ts';
import { type ExpressionKind, signExpressionImages, storeExpression } from '../../expressions/expressionImages.ts';
import type { StickerPack, StickerRecord } from '../stickerPack.ts';
import type { StickerStore } from './stickerStore.ts';

interface PackRow {
  id: string;
  community_id: string;
  name: string;
  description: string | null;
  moderation_status: string;
}

interface StickerRow {
  id: string;
  pack_id: string | null;
  name: string;
  title: string;
  image_url: string;
  storage_path: string | null;
}

const packColumns = 'id, community_id, name, description, moderation_status';
const stickerColumns = 'id, pack_id, name, title, image_url, storage_path';
const isTaken = (error: { code: string }) => error.code === '23505';

export const stickerKind: ExpressionKind = {
  bucket: 'community-stickers',
  maxBytes: 2 * 1024 ** 2,
  refusals: {
    size: 'Sticker images must be 2 MB or smaller.',
    type: 'Unsupported sticker image type.',
    upload: 'Could not upload sticker.',
  },
};

export function createBackendStickers(getClient: () => SupabaseClient | null): StickerStore {
  return {
    async list(communityId) {
      const client = getClient();
      if (!client) return refusal('Sticker packs are unavailable.');
      const read = <Row>(table: string, columns: string) =>
        client
          .from(table)
          .select<string, Row>(columns)
          .eq('community_id', communityId)
          .is('deleted_at', null)
          .order('created_at');
      const [packs, stickers] = await Promise.all([
        read<PackRow>('community_sticker_packs', packColumns),
        read<StickerRow>('community_stickers', stickerColumns),
      ]);
      if (packs.error || stickers.error) return refusal('Could not load community sticker packs.');
      const records = await mapStickers(client, stickers.data);
      const ofPack = Map.groupBy(records, (_, at) => stickers.data[at]!.pack_id);
      return { ok: true, data: packs.data.map(row => mapPack(row, ofPack.get(row.id))) };
    },

    async find(stickerId) {
      const client = getClient();
      const { data } = client
        ? await client.from('community_stickers').select<string, StickerRow>(stickerColumns).eq('id', stickerId)
        : { data: null };
      return client && data ? (await mapStickers(client, data))[0] : undefined;
    },

    async createPack({ communityId, name, description, ownerId }) {
      const client = getClient();
      if (!client) return refusal('Sticker pack storage is unavailable.');
      if ((await readUserId(client)) !== ownerId) return refusal('Sign in again before creating a sticker pack.');
      const { data, error } = await client
        .from('community_sticker_packs')
        .insert({ community_id: communityId, name, description, created_by: ownerId })
        .select<string, PackRow>(packColumns)
        .single();
      if (data) return { ok: true, data: mapPack(data) };
      return refusal(
        isTaken(error) ? 'Pack names must be unique in this community.' : 'Could not create sticker pack.',
      );
    },

    async addSticker({ communityId, packId, name, title, file, extension, createdBy }) {
      const client = getClient();
      if (!client) return refusal('Sticker storage is unavailable.');
      if ((await readUserId(client)) !== createdBy) return refusal('Sign in again before uploading a sticker.');
      const id = crypto.randomUUID();
      const path = `communities/${communityId}/sticker-packs/${packId}/${id}.${extension}`;
      return storeExpression(client, stickerKind, { path, file }, async () => {
        const { data, error } = await client
          .from('community_stickers')
          .insert({
            ...{ id, pack_id: packId, community_id: communityId, name, title, created_by: createdBy },
            ...{ image_url: path, storage_path: path, moderation_status: 'active' },
          })
          .select<string, StickerRow>(stickerColumns)
          .single();
        if (data) return { ok: true, data: (await mapStickers(client, [data]))[0]! };
        return refusal(isTaken(error) ? 'Sticker names must be unique in this community.' : 'Could not save sticker.');
      });
    },

    async setPackEnabled(communityId, packId, enabled) {
      const client = getClient();
      if (!client) return refusal('Sticker pack moderation is unavailable.');
      // Whoever may not change the pack is answered with no row, and no error.
      const { data } = await client
        .from('community_sticker_packs')
        .update({ moderation_status: enabled ? 'active' : 'disabled' })
        .match({ community_id: communityId, id: packId })
        .select('id');
      return data?.length ? { ok: true, data: undefined } : refusal('Could not update sticker pack.');
    },
  };
}

const mapPack = (row: PackRow, stickers: readonly StickerRecord[] = []): StickerPack => ({
  id: row.id,
  communityId: row.community_id,
  name: row.name,
  description: row.description ?? '',
  moderationStatus: row.moderation_status === 'disabled' ? 'disabled' : 'active',
  stickers,
});

async function mapStickers(client: SupabaseClient, rows: readonly StickerRow[]): Promise<StickerRecord[]> {
  const addresses = await signExpressionImages(
    client,
    stickerKind,
    rows.map(row => row.storage_path),
  );
  return rows.map(({ id, name, title, image_url, storage_path }) => ({
    id,
    name,
    title,
    imageUrl: addresses.get(storage_path) ?? image_url,
  }));
}
