/*
 * Loads the collections and the bookmarks together, keeps them for the view and carries out
 * changes to them. A successful change is worked into the loaded data directly, without another
 * load; a change of bookmarks reported by the service loads both lists again. Errors of loading
 * and of changing are kept apart, so that the view can offer a retry for the first alone.
 */
import { useEffect, useState } from 'react';
import { useFailure } from '#core/loading/useFailure.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import type { ServiceError, ServiceResult } from '#core/values/serviceResult.ts';
import { type BookmarkCollection, type BookmarkRecord, bookmarkService } from '../bookmarkService.ts';

interface Collections {
  readonly collections: readonly BookmarkCollection[];
  /** The bookmark of each message that has one; it says in which collection the message lies. */
  readonly bookmarks: ReadonlyMap<string, BookmarkRecord>;
}

/**
 * Stands in for the data whenever it isn't loaded, so callers always find a list and a map.
 */
const nothing: Collections = { collections: [], bookmarks: new Map() };

/** The collections of saved messages, and why the last of them could not be read or changed. */
export function useCollections() {
  const loaded = useLoaded('collections', loadCollections);
  const { reload } = loaded;
  // The service forgets its held lists before it calls reload, so the reload gets fresh bookmarks.
  useEffect(() => bookmarkService.subscribe(reload), [reload]);
  const [isBusy, setBusy] = useState(false);
  const [changeError, setChangeError] = useState<ServiceError>();

  /** One change at a time. */
  async function change<Answer>(ask: () => Promise<ServiceResult<Answer>>): Promise<Answer | undefined> {
    // A second change during the first is dropped. The caller gets undefined, as after a failure,
    // but no error is set.
    if (isBusy) return undefined;
    setBusy(true);
    setChangeError(undefined);
    const answer = await ask();
    setBusy(false);
    if (answer.ok) return answer.data;
    setChangeError(answer.error);
    return undefined;
  }

  /** Where they couldn't be read before, they are read again. */
  function learn(changeKnown: (known: Collections) => Collections): void {
    if (loaded.state === 'there') loaded.update(changeKnown);
    else reload();
  }

  useFailure(loaded);
  return {
    ...(loaded.state === 'there' ? loaded.data : nothing),
    isBusy,
    changeError,
    reload,
    loadError: 'error' in loaded ? loaded.error : undefined,

    async create(name: string): Promise<BookmarkCollection | undefined> {
      const created = await change(() => bookmarkService.createCollection(name));
      // Put in front, because the backend lists the newest collection first too.
      if (created) learn(known => ({ ...known, collections: [created, ...known.collections] }));
      return created;
    },

    async move(messageId: string, collectionId: string | undefined): Promise<void> {
      // An undefined collectionId takes the message out of its collection. The bookmark itself
      // remains, so the map still has an entry for the message.
      const bookmark = { contentType: 'message', contentId: messageId, collectionId };
      const stored = await change(() => bookmarkService.saveBookmark(bookmark));
      // Copies the map instead of changing it, so the known data stays untouched and the update is
      // a new object.
      if (stored) learn(known => ({ ...known, bookmarks: new Map(known.bookmarks).set(messageId, stored) }));
    },
  };
}

/**
 * Both lists are asked for at once, and both are needed: if one fails, the whole load fails. If
 * both do, the error of the collections is the one reported.
 */
async function loadCollections(): Promise<ServiceResult<Collections>> {
  const [collections, bookmarks] = await Promise.all([
    bookmarkService.listCollections(),
    bookmarkService.listBookmarks(),
  ]);
  if (!collections.ok) return collections;
  if (!bookmarks.ok) return bookmarks;
  // The list holds bookmarks of other types as well, and the map is keyed by contentId alone, so
  // an equal id of another type could displace a message's bookmark.
  const ofMessages = bookmarks.data.filter(({ contentType }) => contentType === 'message');
  const byMessage = new Map(ofMessages.map(bookmark => [bookmark.contentId, bookmark]));
  return { ok: true, data: { collections: collections.data, bookmarks: byMessage } };
}
