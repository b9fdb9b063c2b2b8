export type MediaCacheKind =
  'avatar' | 'community_icon' | 'attachment_thumbnail' | 'attachment_full' | 'custom_emoji' | 'sticker_placeholder';

export interface MediaCacheInput {
  key: string;
  url: string;
  kind: MediaCacheKind;
  privacy?: string;
  version?: string;
}

export interface MediaCacheEntry extends MediaCacheInput {
  privacy: string;
  cachedAt: string;
  lastUsedAt: string;
}

/** Addresses of media, never the media; private attachments stay out. */
export interface MediaCacheRegistry {
  canCache(entry: MediaCacheInput): boolean;
  register(entry: MediaCacheInput): MediaCacheEntry | null;
  resolve(key: string): string | null;
  invalidate(key: string): void;
  invalidateByPrefix(prefix: string): void;
  clearMemoryCache(): void;
  getSummary(): { entries: number; maxEntries: number; byKind: Record<MediaCacheKind, number> };
}

export declare const mediaCacheRegistry: MediaCacheRegistry;
