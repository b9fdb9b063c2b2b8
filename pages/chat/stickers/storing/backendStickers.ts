import { ask } from '#core/backend/ask.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { failure, renameRefusal } from '#core/values/serviceResult.ts';
import {
  type ExpressionKind,
  readChanged,
  signExpressionImages,
  storeExpression,
  storeRow,
} from '../../expressions/expressionImages.ts';
import type { ModerationStatus, StickerPack, StickerRecord } from '../stickerPack.ts';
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
  moderation_status: string;
}

const packColumns = 'id, community_id, name, description, moderation_status';
const stickerColumns = 'id, pack_id, name, title, image_url, storage_path, moderation_status';

const STICKER_MAX_BYTES = 2_097_152;

export const stickerKind: ExpressionKind = {
  bucket: 'community-stickers',
  maxBytes: STICKER_MAX_BYTES,
  refusals: {
    type: failure('STICKER_TYPE_UNSUPPORTED', 'Unsupported sticker image type.'),
    size: failure('STICKER_TOO_LARGE', 'Sticker images must be 2 MB or smaller.'),
    upload: failure('STICKER_UPLOAD_FAILED', 'Could not upload sticker.'),
  },
};

const taken = {
  pack: failure('STICKER_PACK_NAME_TAKEN', 'Pack names must be unique in this community.'),
  sticker: failure('STICKER_NAME_TAKEN', 'Sticker names must be unique in this community.'),
};
const refusals = {
  list: failure('STICKER_PACKS_FAILED', 'Could not load community sticker packs.'),
  create: failure('STICKER_PACK_FAILED', 'Could not create sticker pack.'),
  save: failure('STICKER_SAVE_FAILED', 'Could not save sticker.'),
  change: failure('STICKER_PACK_UPDATE_FAILED', 'Could not update sticker pack.'),
};

export function createBackendStickers(getClient: ServiceBackend['getClient']): StickerStore {
  return {
    async list(communityId) {
      const read = <Row>(table: string, columns: string) =>
        ask(
          getClient,
          client =>
            client
              .from(table)
              .select<string, Row>(columns)
              .eq('community_id', communityId)
              .is('deleted_at', null)
              .order('created_at'),
          refusals.list,
        );
      const [packs, stickers] = await Promise.all([
        read<PackRow>('community_sticker_packs', packColumns),
        read<StickerRow>('community_stickers', stickerColumns),
      ]);
      if (!packs.ok) return packs;
      if (!stickers.ok) return stickers;
      const records = await mapStickers(getClient, stickers.data);
      const ofPack = Map.groupBy(records, (_, at) => stickers.data[at]!.pack_id);
      return { ok: true, data: packs.data.map(row => mapPack(row, ofPack.get(row.id))) };
    },

    async find(stickerId) {
      const client = getClient();
      const { data } = client
        ? await client
            .from('community_stickers')
            .select<string, StickerRow>(stickerColumns)
            .eq('id', stickerId)
            .is('deleted_at', null)
        : { data: null };
      return data ? (await mapStickers(getClient, data))[0] : undefined;
    },

    async createPack({ communityId, name, description, ownerId }) {
      const row = { id: crypto.randomUUID(), community_id: communityId, name, description, created_by: ownerId };
      const request = { columns: packColumns, row, refusal: refusals.create };
      const created = await storeRow<PackRow>(getClient, 'community_sticker_packs', request);
      return created.ok
        ? { ok: true, data: mapPack(created.data) }
        : renameRefusal(created, { CONFLICT: taken.pack.error.code });
    },

    addSticker({ communityId, packId, name, title, file, extension, createdBy }) {
      const id = crypto.randomUUID();
      const path = `communities/${communityId}/sticker-packs/${packId}/${id}.${extension}`;
      const sticker = {
        id,
        pack_id: packId,
        community_id: communityId,
        name,
        title,
        created_by: createdBy,
        image_url: path,
        storage_path: path,
        moderation_status: 'active',
      };
      return storeExpression(getClient, stickerKind, { path, file }, async () => {
        const request = { columns: stickerColumns, row: sticker, refusal: refusals.save };
        const stored = await storeRow<StickerRow>(getClient, 'community_stickers', request);
        if (!stored.ok) return renameRefusal(stored, { CONFLICT: taken.sticker.error.code });
        return { ok: true, data: (await mapStickers(getClient, [stored.data]))[0]! };
      });
    },

    setPackEnabled: (communityId, packId, enabled) =>
      ask(
        getClient,
        client =>
          client
            .from('community_sticker_packs')
            .update({ moderation_status: enabled ? 'active' : 'disabled' })
            .match({ community_id: communityId, id: packId })
            .select('id'),
        refusals.change,
        readChanged,
      ),
  };
}

const readStatus = ({ moderation_status }: { moderation_status: string }): ModerationStatus =>
  moderation_status === 'disabled' ? 'disabled' : 'active';

const mapPack = (row: PackRow, stickers: readonly StickerRecord[] = []): StickerPack => ({
  id: row.id,
  communityId: row.community_id,
  name: row.name,
  description: row.description ?? '',
  moderationStatus: readStatus(row),
  stickers,
});

async function mapStickers(
  getClient: ServiceBackend['getClient'],
  rows: readonly StickerRow[],
): Promise<StickerRecord[]> {
  const addresses = await signExpressionImages(
    getClient,
    stickerKind,
    rows.map(row => row.storage_path),
  );
  return rows.map(row => ({
    id: row.id,
    name: row.name,
    title: row.title,
    imageUrl: addresses.get(row.storage_path) ?? row.image_url,
    moderationStatus: readStatus(row),
  }));
}
