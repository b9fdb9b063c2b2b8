import { localPageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure } from '#core/values/serviceResult.ts';
import { readAsDataUrl } from '../../expressions/expressionImages.ts';
import type { StickerPack } from '../stickerPack.ts';
import { stickerKind, taken } from './backendStickers.ts';
import type { StickerStore } from './stickerStore.ts';

const storageKey = 'zuvan.communityStickerPacks.v1';

/** The stickers of the demo data's communities, on this device. */
export const demoStickers: StickerStore = {
  list: async communityId => ({
    ok: true,
    data: read(communityId).filter(pack => pack.moderationStatus === 'active'),
  }),
  find: async stickerId =>
    Object.values(readAll())
      .flat()
      .flatMap(pack => pack.stickers)
      .find(({ id }) => id === stickerId),
  async createPack({ ownerId: _, ...given }) {
    const packs = read(given.communityId);
    if (packs.some(({ name }) => name === given.name)) return taken.pack;
    const id = `sticker-pack-${crypto.randomUUID()}`;
    const pack = { ...given, id, moderationStatus: 'active', stickers: [] } as const;
    write(given.communityId, [...packs, pack]);
    return { ok: true, data: pack };
  },
  async addSticker({ communityId, packId, name, title, file }) {
    const pack = read(communityId).find(({ id }) => id === packId);
    if (!pack) return failure('NOT_FOUND', 'Sticker pack not found.');
    if (read(communityId).some(({ stickers }) => stickers.some(sticker => sticker.name === name))) {
      return taken.sticker;
    }
    const imageUrl = await readAsDataUrl(file);
    if (!imageUrl) return stickerKind.refusals.upload;
    const sticker = { id: `sticker-${crypto.randomUUID()}`, name, title, imageUrl };
    change(communityId, packId, { stickers: [...pack.stickers, sticker] });
    return { ok: true, data: sticker };
  },
  async setPackEnabled(communityId, packId, enabled) {
    change(communityId, packId, { moderationStatus: enabled ? 'active' : 'disabled' });
    return { ok: true, data: undefined };
  },
};

const change = (communityId: string, packId: string, changes: Partial<StickerPack>) =>
  write(
    communityId,
    read(communityId).map(pack => (pack.id === packId ? { ...pack, ...changes } : pack)),
  );

const read = (communityId: string): readonly StickerPack[] => readAll()[communityId] ?? [];

const write = (communityId: string, packs: readonly StickerPack[]): void =>
  void localPageStorage.writeJson(storageKey, { ...readAll(), [communityId]: packs });

function readAll(): Record<string, readonly StickerPack[]> {
  const stored = localPageStorage.readJson(storageKey);
  return isRecord(stored) ? (stored as Record<string, readonly StickerPack[]>) : {};
}
