type MediaCacheKind =
  'avatar' | 'community_icon' | 'attachment_thumbnail' | 'attachment_full' | 'custom_emoji' | 'sticker_placeholder';

interface MediaCacheInput {
  key: string;
  url: string;
  kind: MediaCacheKind;
  privacy?: string;
  version?: string;
}

interface MediaCacheEntry extends MediaCacheInput {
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

const capacity = 120;
const kinds: readonly MediaCacheKind[] = [
  'avatar',
  'community_icon',
  'attachment_thumbnail',
  'attachment_full',
  'custom_emoji',
  'sticker_placeholder',
];

export function createMediaCacheRegistry(): MediaCacheRegistry {
  /** The entry that nobody used for longest comes first. */
  const entries = new Map<string, MediaCacheEntry>();

  function use(entry: MediaCacheEntry): MediaCacheEntry {
    const used = { ...entry, lastUsedAt: new Date().toISOString() };
    entries.delete(entry.key);
    entries.set(entry.key, used);
    return used;
  }

  const canCache = ({ key, url, kind, privacy }: MediaCacheInput) =>
    key.trim() !== '' && url.trim() !== '' && !(privacy === 'private' && kind.startsWith('attachment_'));

  return {
    canCache,
    register(input) {
      if (!canCache(input)) return null;
      const key = normalizeKey(input.key);
      const now = new Date().toISOString();
      const cachedAt = entries.get(key)?.cachedAt ?? now;
      const entry = use({ privacy: 'authenticated', ...input, key, cachedAt, lastUsedAt: now });
      for (const oldest of entries.keys()) {
        if (entries.size <= capacity) break;
        entries.delete(oldest);
      }
      return entry;
    },
    resolve(key) {
      const entry = entries.get(normalizeKey(key));
      return entry ? use(entry).url : null;
    },
    invalidate: key => void entries.delete(normalizeKey(key)),
    invalidateByPrefix(prefix) {
      for (const key of entries.keys()) if (key.startsWith(normalizeKey(prefix))) entries.delete(key);
    },
    clearMemoryCache: () => entries.clear(),
    getSummary() {
      const byKind = Object.fromEntries(kinds.map(kind => [kind, 0])) as Record<MediaCacheKind, number>;
      for (const { kind } of entries.values()) byKind[kind] += 1;
      return { entries: entries.size, maxEntries: capacity, byKind };
    },
  };
}

export const mediaCacheRegistry = createMediaCacheRegistry();

const normalizeKey = (key: string) => key.trim().toLowerCase();
