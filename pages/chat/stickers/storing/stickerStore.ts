import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { StickerPack, StickerRecord } from '../stickerPack.ts';

/** Names and texts are as they are to be stored. */
interface CheckedPack {
  readonly communityId: string;
  readonly name: string;
  readonly description: string;
  readonly ownerId: string;
}

interface CheckedSticker {
  readonly communityId: string;
  readonly packId: string;
  readonly name: string;
  readonly title: string;
  readonly file: File;
  /** Fits the file's type. */
  readonly extension: string;
  readonly createdBy: string;
}

/** Where the stickers of communities are kept. */
export interface StickerStore {
  list(communityId: string): Promise<ServiceResult<readonly StickerPack[]>>;
  find(stickerId: string): Promise<StickerRecord | undefined>;
  createPack(pack: CheckedPack): Promise<ServiceResult<StickerPack>>;
  addSticker(sticker: CheckedSticker): Promise<ServiceResult<StickerRecord>>;
  setPackEnabled(communityId: string, packId: string, enabled: boolean): Promise<ServiceResult>;
}
