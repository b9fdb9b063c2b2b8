import type { ReadableStore } from '#core/state/store.ts';

export interface SavedMessageItem {
  readonly id: string;
  readonly messageId: string;
  readonly communityId: string;
  readonly channelId: string;
  readonly authorId: string;
  readonly preview: string;
  readonly messageCreatedAt: string;
  /** When it was saved. */
  readonly createdAt: string;
}

/** What the demo data keeps of a message. */
export type SavedMessageDetails = Omit<SavedMessageItem, 'id' | 'messageId' | 'createdAt'>;

export interface SavedMessages {
  /** Whose they are. */
  readonly subject: string;
  /** The last saved first. */
  readonly items: readonly SavedMessageItem[];
}

export interface SavedMessageService {
  /** Undefined until a list could be loaded: after a load, that means that it failed. */
  readonly cache: ReadableStore<SavedMessages | undefined>;
  saveMessage(messageId: string, details?: SavedMessageDetails): Promise<boolean>;
  unsaveMessage(messageId: string): Promise<boolean>;
  /** Loads into the cache. Empty for anybody but the signed-in person, and when it fails. */
  getSavedMessages(expectedUserId?: string | null): Promise<readonly SavedMessageItem[]>;
  listSavedMessages(userId?: string): readonly SavedMessageItem[];
  subscribeCache(listener: () => void): () => void;
  /** Tells of every change by any of the person's windows. */
  subscribe(listener: () => void): () => void;
}

export declare const savedMessageService: SavedMessageService;
