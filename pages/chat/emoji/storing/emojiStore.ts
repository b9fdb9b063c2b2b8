import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { CommunityEmoji } from '../communityEmoji.ts';

interface NamedPicture {
  readonly communityId: string;
  /** Normalised already. */
  readonly name: string;
  readonly file: File;
  /** Fits the file's type. */
  readonly extension: string;
  readonly createdBy: string;
}

/** Where the emojis of communities are kept. */
export interface EmojiStore {
  /** Without the deleted ones, the oldest first. */
  list(communityId: string): Promise<ServiceResult<readonly CommunityEmoji[]>>;
  add(picture: NamedPicture): Promise<ServiceResult<CommunityEmoji>>;
  setEnabled(communityId: string, emojiId: string, enabled: boolean): Promise<ServiceResult>;
  remove(communityId: string, emojiId: string): Promise<ServiceResult>;
}
