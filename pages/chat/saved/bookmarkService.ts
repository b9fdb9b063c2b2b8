import type { SupabaseClient } from '@supabase/supabase-js';
import { readUserId, type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { uniqueRealtimeSubscription } from '#core/realtime/uniqueRealtimeSubscription.ts';
import { cutText } from '#core/values/cutText.ts';

export interface BookmarkRecord {
  readonly id: string;
  readonly userId: string;
  readonly collectionId?: string;
  readonly contentType: string;
  readonly contentId: string;
  readonly metadata: Readonly<Record<string, unknown>>;
  readonly createdAt: string;
  readonly updatedAt: string;
}

export interface BookmarkCollection {
  readonly id: string;
  readonly name: string;
  readonly createdAt: string;
}

interface NewBookmark {
  readonly contentType: string;
  readonly contentId: string;
  /** Without one the bookmark leaves the collection it was in. */
  readonly collectionId?: string | undefined;
  readonly metadata?: Readonly<Record<string, unknown>> | undefined;
}

/** Asked to, lists raise the code of a failure instead of answering nothing. */
interface BookmarkListOptions {
  readonly reportFailure?: boolean;
}

export interface BookmarkService {
  listBookmarks(collectionId?: string, options?: BookmarkListOptions): Promise<readonly BookmarkRecord[]>;
  listCollections(options?: BookmarkListOptions): Promise<readonly BookmarkCollection[]>;
  saveBookmark(bookmark: NewBookmark): Promise<BookmarkRecord | undefined>;
  deleteBookmark(bookmarkId: string): Promise<boolean>;
  deleteBookmarkByTarget(contentType: string, contentId: string): Promise<boolean>;
  createCollection(name: string): Promise<BookmarkCollection | undefined>;
  subscribe(listener: () => void): () => void;
}

interface BookmarkRow {
  id: string;
  user_id: string;
  collection_id: string | null;
  content_type: string;
  content_id: string;
  metadata: Record<string, unknown> | null;
  created_at: string;
  updated_at: string;
}

interface CollectionRow {
  id: string;
  name: string;
  created_at: string;
}

const bookmarkColumns = 'id, user_id, collection_id, content_type, content_id, metadata, created_at, updated_at';
const collectionColumns = 'id, name, created_at';
const longestName = 80;

export function createBookmarkService({ getClient }: Pick<ServiceBackend, 'getClient'>): BookmarkService {
  async function readOwner(): Promise<{ client: SupabaseClient; user_id: string } | undefined> {
    const client = getClient();
    const userId = client && (await readUserId(client));
    return userId ? { client, user_id: userId } : undefined;
  }

  /** Deletes those of the person's bookmarks that fit. */
  async function deleteMatching(match: Partial<BookmarkRow>): Promise<boolean> {
    const owner = await readOwner();
    if (!owner) return false;
    const { error } = await owner.client
      .from('bookmarks')
      .delete()
      .match({ user_id: owner.user_id, ...match });
    return !error;
  }

  return {
    async listBookmarks(collectionId, options) {
      const owner = await readOwner();
      const bookmarks = owner?.client.from('bookmarks').select<string, BookmarkRow>(bookmarkColumns);
      const wanted = collectionId ? bookmarks?.eq('collection_id', collectionId) : bookmarks;
      const reply = await wanted?.order('created_at', { ascending: false });
      return reply?.data?.map(mapBookmarkRow) ?? fail('BOOKMARKS_UNAVAILABLE', options);
    },

    async listCollections(options) {
      const owner = await readOwner();
      const reply = await owner?.client
        .from('bookmark_collections')
        .select<string, CollectionRow>(collectionColumns)
        .order('created_at', { ascending: false });
      return reply?.data?.map(mapCollectionRow) ?? fail('BOOKMARK_COLLECTIONS_UNAVAILABLE', options);
    },

    async saveBookmark({ contentType, contentId, collectionId, metadata = {} }) {
      const owner = contentId.trim() ? await readOwner() : undefined;
      if (!owner) return undefined;
      const bookmark = {
        user_id: owner.user_id,
        content_type: contentType,
        content_id: contentId.trim(),
        collection_id: collectionId ?? null,
        metadata,
        updated_at: new Date().toISOString(),
      };
      const { data } = await owner.client
        .from('bookmarks')
        .upsert(bookmark, { onConflict: 'user_id,content_type,content_id' })
        .select<string, BookmarkRow>(bookmarkColumns)
        .single();
      return data ? mapBookmarkRow(data) : undefined;
    },

    deleteBookmark: async id => id !== '' && deleteMatching({ id }),
    deleteBookmarkByTarget: async (content_type, content_id) =>
      content_id !== '' && deleteMatching({ content_type, content_id }),

    async createCollection(given) {
      const name = cutText(given.trim(), longestName);
      const owner = name ? await readOwner() : undefined;
      if (!owner) return undefined;
      const { data } = await owner.client
        .from('bookmark_collections')
        .insert({ user_id: owner.user_id, name })
        .select<string, CollectionRow>(collectionColumns)
        .single();
      return data ? mapCollectionRow(data) : undefined;
    },

    subscribe(listener) {
      let stop: (() => void) | undefined;
      let isActive = true;
      void readOwner().then(owner => {
        if (!owner || !isActive) return;
        const { client, user_id } = owner;
        const changes = { event: '*', schema: 'public', table: 'bookmarks', filter: `user_id=eq.${user_id}` } as const;
        stop = uniqueRealtimeSubscription(
          client,
          'bookmarks',
          user_id,
          channel => channel.on('postgres_changes', changes, () => listener()),
          { onJoined: (_, isReturn) => isReturn && listener() },
        );
      });
      return () => {
        isActive = false;
        stop?.();
      };
    },
  };
}

export const bookmarkService = createBookmarkService(serviceBackend);

function fail(code: string, { reportFailure = false }: BookmarkListOptions = {}): never[] {
  if (reportFailure) throw new Error(code);
  return [];
}

const mapBookmarkRow = (row: BookmarkRow): BookmarkRecord => ({
  id: row.id,
  userId: row.user_id,
  ...(row.collection_id && { collectionId: row.collection_id }),
  contentType: row.content_type,
  contentId: row.content_id,
  metadata: row.metadata ?? {},
  createdAt: row.created_at,
  updatedAt: row.updated_at,
});

const mapCollectionRow = ({ id, name, created_at }: CollectionRow): BookmarkCollection => ({
  id,
  name,
  createdAt: created_at,
});
