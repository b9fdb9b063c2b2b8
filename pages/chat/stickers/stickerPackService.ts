import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { cutText } from '#core/values/cutText.ts';
import { type PlainResult, refusal } from '#core/values/plainResult.ts';
import { checkExpressionImage } from '../expressions/expressionImages.ts';
import { normalizeExpressionName, shortestExpressionName } from '../expressions/normalizeExpressionName.ts';
import { type FileService, fileService } from '../files/fileService.ts';
import type { StickerPack, StickerRecord } from './stickerPack.ts';
import { createBackendStickers, stickerKind } from './storing/backendStickers.ts';
import { demoStickers } from './storing/demoStickers.ts';

interface Management {
  readonly communityId: string;
  readonly canManage: boolean;
}

export interface NewStickerPack extends Management {
  readonly name: string;
  readonly description: string;
  readonly ownerId: string;
}

export interface NewSticker extends Management {
  readonly packId: string;
  readonly name: string;
  readonly title: string;
  readonly file: File;
  readonly createdBy: string;
}

/** The stickers of communities. Refusals are English sentences for the people who manage them. */
export interface StickerPackService {
  list(communityId: string): Promise<PlainResult<readonly StickerPack[]>>;
  /** Undefined when it is gone, or can't be loaded. */
  findSticker(stickerId: string): Promise<StickerRecord | undefined>;
  createPack(pack: NewStickerPack): Promise<PlainResult<StickerPack>>;
  addSticker(sticker: NewSticker): Promise<PlainResult<StickerRecord>>;
  setPackEnabled(
    change: Management & { readonly packId: string; readonly enabled: boolean },
  ): Promise<PlainResult<void>>;
}

/** Before the address of a sticker's picture ends after an hour. */
const keptFor = 50 * 60_000;

interface StickerNeeds extends ServiceBackend {
  readonly files: Pick<FileService, 'validate' | 'validateContent'>;
}

export function createStickerPackService({ getClient, requests, isDemo, files }: StickerNeeds): StickerPackService {
  const store = isDemo ? demoStickers : createBackendStickers(getClient);
  return {
    list: store.list,
    findSticker: id =>
      requests.share(`sticker:${id}`, keptFor, () => store.find(id), { cacheIf: sticker => sticker !== undefined }),

    async createPack({ canManage, ...pack }) {
      if (!canManage) return refusal('You do not have permission to manage sticker packs.');
      const name = normalizeExpressionName(pack.name);
      if (name.length < shortestExpressionName) {
        return refusal('Use 2-32 letters, numbers, or underscores for the pack name.');
      }
      return store.createPack({ ...pack, name, description: cutText(pack.description.trim(), 240) });
    },

    async addSticker({ canManage, ...sticker }) {
      if (!canManage) return refusal('You do not have permission to upload stickers.');
      const name = normalizeExpressionName(sticker.name);
      const title = cutText(sticker.title.trim(), 80);
      if (name.length < shortestExpressionName || !title) return refusal('Sticker name and title are required.');
      const extension = await checkExpressionImage(sticker.file, stickerKind, files);
      return extension.ok ? store.addSticker({ ...sticker, name, title, extension: extension.data }) : extension;
    },

    setPackEnabled: async ({ communityId, packId, enabled, canManage }) =>
      canManage
        ? store.setPackEnabled(communityId, packId, enabled)
        : refusal('You do not have permission to moderate sticker packs.'),
  };
}

export const stickerPackService = createStickerPackService({ ...serviceBackend, files: fileService });
