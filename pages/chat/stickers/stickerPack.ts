/** What is disabled is drawn where it was sent, and can't be chosen any more. */
export type ModerationStatus = 'active' | 'disabled';

export interface StickerRecord {
  readonly id: string;
  /** What people write to find it. */
  readonly name: string;
  readonly title: string;
  /** The backend's works for an hour. */
  readonly imageUrl: string;
  readonly moderationStatus: ModerationStatus;
}

/** Stickers that belong together. */
export interface StickerPack {
  readonly id: string;
  readonly communityId: string;
  readonly name: string;
  readonly description: string;
  readonly moderationStatus: ModerationStatus;
  /** In the order in which they were made. */
  readonly stickers: readonly StickerRecord[];
}
