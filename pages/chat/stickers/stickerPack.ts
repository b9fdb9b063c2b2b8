export interface StickerRecord {
  readonly id: string;
  /** What people write to find it. */
  readonly name: string;
  readonly title: string;
  /** The backend's works for an hour. */
  readonly imageUrl: string;
}

/** Stickers that belong together. */
export interface StickerPack {
  readonly id: string;
  readonly communityId: string;
  readonly name: string;
  readonly description: string;
  readonly moderationStatus: 'active' | 'disabled';
  /** In the order in which they were made. */
  readonly stickers: readonly StickerRecord[];
}
