import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { cutText } from '#core/values/cutText.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { checkExpressionImage } from '../expressions/expressionImages.ts';
import { normalizeExpressionName, shortestExpressionName } from '../expressions/normalizeExpressionName.ts';
import { type FileService, fileService } from '../files/fileService.ts';
import type { StickerPack, StickerRecord } from './stickerPack.ts';
import { createBackendStickers, stickerKind } from './storing/backendStickers.ts';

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

/** The stickers of communities. */
export interface StickerPackService {
  list(communityId: string): Promise<ServiceResult<readonly StickerPack[]>>;
  /** Undefined when it is gone, or can't be loaded. */
  findSticker(stickerId: string): Promise<StickerRecord | undefined>;
  createPack(pack: NewStickerPack): Promise<ServiceResult<StickerPack>>;
  addSticker(sticker: NewSticker): Promise<ServiceResult<StickerRecord>>;
  setPackEnabled(change: Management & { readonly packId: string; readonly enabled: boolean }): Promise<ServiceResult>;
}

/** Before the address of a sticker's picture ends after an hour. */
const keptFor = 50 * 60_000;
const refusals = {
  manage: failure('PERMISSION_DENIED', 'You do not have permission to manage sticker packs.'),
  upload: failure('PERMISSION_DENIED', 'You do not have permission to upload stickers.'),
  moderate: failure('PERMISSION_DENIED', 'You do not have permission to moderate sticker packs.'),
  name: failure('STICKER_PACK_NAME_INVALID', 'Use 2-32 letters, numbers, or underscores for the pack name.'),
  sticker: failure('STICKER_INCOMPLETE', 'Sticker name and title are required.'),
};

interface StickerNeeds extends ServiceBackend {
  readonly files: Pick<FileService, 'validate' | 'validateContent'>;
}

export function createStickerPackService({ getClient, requests, files }: StickerNeeds): StickerPackService {
  const store = createBackendStickers(getClient);
  return {
    list: store.list,
    findSticker: id =>
      requests.share(`sticker:${id}`, keptFor, () => store.find(id), { cacheIf: sticker => sticker !== undefined }),

    async createPack({ canManage, ...pack }) {
      if (!canManage) return refusals.manage;
      const name = normalizeExpressionName(pack.name);
      if (name.length < shortestExpressionName) {
        return refusals.name;
      }
      return store.createPack({ ...pack, name, description: cutText(pack.description.trim(), 240) });
    },

    async addSticker({ canManage, ...sticker }) {
      if (!canManage) return refusals.upload;
      const name = normalizeExpressionName(sticker.name);
      const title = cutText(sticker.title.trim(), 80);
      if (name.length < shortestExpressionName || !title) return refusals.sticker;
      const extension = await checkExpressionImage(sticker.file, stickerKind, files);
      return extension.ok ? store.addSticker({ ...sticker, name, title, extension: extension.data }) : extension;
    },

    setPackEnabled: async ({ communityId, packId, enabled, canManage }) =>
      canManage ? store.setPackEnabled(communityId, packId, enabled) : refusals.moderate,
  };
}

export const stickerPackService = createStickerPackService({ ...serviceBackend, files: fileService });
