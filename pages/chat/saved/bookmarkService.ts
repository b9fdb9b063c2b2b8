/*
 * Keeps a person's bookmarks and their collections in the backend and answers with ServiceResults.
 * Lists of bookmarks go through shared reads; saving and deleting pass through one helper that
 * makes those reads forget what they hold, and so does a change reported by realtime. Collections
 * are asked for directly and aren't held. Rows arrive with the column names of the tables and are
 * mapped to records before they leave the service.
 */
import { ask } from '#core/backend/ask.ts';
import { createSharedReads } from '#core/backend/createSharedReads.ts';
import { readOwnId, type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { followRows } from '#core/realtime/followRows.ts';
import { cutText } from '#core/values/cutText.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

/**
 * A bookmark in no collection has no collectionId at all, and its metadata is an empty object
 * where the row holds null.
 */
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

export interface BookmarkService {
  /** The newest first, as with the collections. */
  listBookmarks(collectionId?: string): Promise<ServiceResult<readonly BookmarkRecord[]>>;
  listCollections(): Promise<ServiceResult<readonly BookmarkCollection[]>>;
  saveBookmark(bookmark: NewBookmark): Promise<ServiceResult<BookmarkRecord>>;
  deleteBookmark(bookmarkId: string): Promise<ServiceResult>;
  deleteBookmarkByTarget(contentType: string, contentId: string): Promise<ServiceResult>;
  createCollection(name: string): Promise<ServiceResult<BookmarkCollection>>;
  subscribe(listener: () => void): () => void;
}

/**
 * The row as the backend sends it. Its fields have to match bookmarkColumns, because the type
 * given to select is merely stated here and not checked against that text.
 */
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
/**
 * Passed to cutText as the limit for a collection's name. It counts UTF-16 units: 79 letters and
 * an emoji of two units make 81, and the emoji is dropped whole, which leaves 79.
 */
const longestName = 80;

const refusals = {
  bookmarks: failure('BOOKMARKS_UNAVAILABLE'),
  collections: failure('BOOKMARK_COLLECTIONS_UNAVAILABLE'),
  save: failure('BOOKMARK_SAVE_FAILED'),
  empty: failure('VALIDATION_ERROR'),
};

export function createBookmarkService({ getClient, requests }: ServiceBackend): BookmarkService {
  // A list of events and the open one both show what is set aside.
  const bookmarks = createSharedReads(requests, 'bookmarks');
  // Forgets the held lists only once the backend has answered, so that a list read while the
  // change was under way isn't kept. This happens after a refusal as well. Returning the same
  // promise doesn't send the request again.
  async function change<Data>(answer: Promise<ServiceResult<Data>>): Promise<ServiceResult<Data>> {
    await answer;
    bookmarks.forget();
    return answer;
  }
  /** Everybody reads and deletes their own only. */
  const remove = (match: Partial<BookmarkRow>) =>
    change(ask(getClient, client => client.from('bookmarks').delete().match(match), refusals.save));

  return {
    listBookmarks(collectionId) {
      const read = () =>
        ask(
          getClient,
          client => {
            const all = client.from('bookmarks').select<string, BookmarkRow>(bookmarkColumns);
            // Without a collection the list holds all the person's bookmarks, whatever their
            // content type; callers that want one type have to filter.
            const wanted = collectionId ? all.eq('collection_id', collectionId) : all;
            return wanted.order('created_at', { ascending: false });
          },
          refusals.bookmarks,
          rows => rows.map(mapBookmarkRow),
        );
      // The full list and the list of a collection are held under different keys, so one is never
      // given out for the other.
      return bookmarks.read(collectionId ?? '', read);
    },

    // Not a shared read, so a call asks the backend anew. That is why createCollection has nothing
    // to forget.
    listCollections: () =>
      ask(
        getClient,
        client =>
          client
            .from('bookmark_collections')
            .select<string, CollectionRow>(collectionColumns)
            .order('created_at', { ascending: false }),
        refusals.collections,
        rows => rows.map(mapCollectionRow),
      ),

    // Also the way to move a bookmark. A second save of the same content meets the conflict on
    // user, type and id, and overwrites the existing row, which keeps its id. The collection and
    // the metadata are written each time, so leaving them out clears what was there.
    async saveBookmark({ contentType, contentId, collectionId, metadata = {} }) {
      // A blank id is refused before anything is sent. Otherwise the trimmed id is stored, so ' m1
      // ' and 'm1' name the same bookmark.
      if (!contentId.trim()) return refusals.empty;
      const bookmark = {
        content_type: contentType,
        content_id: contentId.trim(),
        collection_id: collectionId ?? null,
        metadata,
        updated_at: new Date().toISOString(),
      };
      return change(
        ask(
          getClient,
          async client =>
            client
              .from('bookmarks')
              .upsert(
                { ...bookmark, user_id: await readOwnId(client) },
                { onConflict: 'user_id,content_type,content_id' },
              )
              .select<string, BookmarkRow>(bookmarkColumns)
              .single(),
          refusals.save,
          mapBookmarkRow,
        ),
      );
    },

    // An empty id is refused without asking the backend. A delete that matches no row still counts
    // as a success.
    deleteBookmark: async id => (id ? remove({ id }) : refusals.empty),
    deleteBookmarkByTarget: async (content_type, content_id) =>
      content_id ? remove({ content_type, content_id }) : refusals.empty,

    async createCollection(given) {
      // Trimmed first and cut afterwards, so spaces in front don't use up the length. A name of
      // spaces alone ends up empty and is refused.
      const name = cutText(given.trim(), longestName);
      if (!name) return refusals.empty;
      return ask(
        getClient,
        async client =>
          client
            .from('bookmark_collections')
            .insert({ user_id: await readOwnId(client), name })
            .select<string, CollectionRow>(collectionColumns)
            .single(),
        refusals.save,
        mapCollectionRow,
      );
    },

    // Returns at once, although the person's id has to be read before the rows can be followed.
    // Without a client or an id nothing is followed, and the returned function then has nothing to
    // leave.
    subscribe(listener) {
      const client = getClient();
      let leave: (() => void) | undefined;
      // Covers a listener that leaves while the id is still being read: the following then never
      // starts, as nobody would be left to end it.
      let isOver = false;
      async function follow(): Promise<void> {
        const id = client && (await readOwnId(client));
        if (id && !isOver) {
          leave = followRows(client, { table: 'bookmarks', column: 'user_id', id, topic: 'bookmarks' }, () => {
            // Has to come before the listener, which usually reads again and would otherwise be
            // given the held list.
            bookmarks.forget();
            listener();
          });
        }
      }
      void follow();
      return () => {
        isOver = true;
        leave?.();
      };
    },
  };
}

export const bookmarkService = createBookmarkService(serviceBackend);

/**
 * Looked up only when a method runs, so it may stand below the instance created above. A null
 * collection_id spreads nothing, which leaves the key out instead of setting it to undefined.
 */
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
