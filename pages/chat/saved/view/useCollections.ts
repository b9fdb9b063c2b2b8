import { useEffect, useState } from 'react';
import { type BookmarkCollection, type BookmarkRecord, bookmarkService } from '../bookmarkService.ts';

interface Collections {
  readonly collections: readonly BookmarkCollection[];
  /** The bookmark of each message that has one; it says in which collection the message lies. */
  readonly bookmarks: ReadonlyMap<string, BookmarkRecord>;
}

const nothing: Collections = { collections: [], bookmarks: new Map() };

/** The collections of saved messages. `busy` names what is being changed: a message, or a new collection. */
export function useCollections() {
  const [known, setKnown] = useState(nothing);
  const [attempt, setAttempt] = useState(0);
  const [hasLoadFailed, setLoadFailed] = useState(false);
  const [hasChangeFailed, setChangeFailed] = useState(false);
  const [busy, setBusy] = useState<string>();

  // biome-ignore lint/correctness/useExhaustiveDependencies: another attempt asks the same again
  useEffect(() => {
    let isCurrent = true;
    async function load(): Promise<Collections> {
      const [collections, bookmarks] = await Promise.all([
        bookmarkService.listCollections({ reportFailure: true }),
        bookmarkService.listBookmarks(undefined, { reportFailure: true }),
      ]);
      const ofMessages = bookmarks.filter(bookmark => bookmark.contentType === 'message');
      return { collections, bookmarks: new Map(ofMessages.map(bookmark => [bookmark.contentId, bookmark])) };
    }
    load().then(
      loaded => {
        if (!isCurrent) return;
        setKnown(loaded);
        setLoadFailed(false);
      },
      () => isCurrent && setLoadFailed(true),
    );
    return () => {
      isCurrent = false;
    };
  }, [attempt]);

  /** One change at a time. What is missing in the answer has failed. */
  async function change<Answer>(subject: string, ask: () => Promise<Answer | undefined>): Promise<Answer | undefined> {
    if (busy) return undefined;
    setBusy(subject);
    setChangeFailed(false);
    const answer = await ask().catch(() => undefined);
    setBusy(undefined);
    setChangeFailed(answer === undefined);
    return answer;
  }

  return {
    ...known,
    ...{ hasLoadFailed, hasChangeFailed, busy },
    reload: () => setAttempt(count => count + 1),

    async create(name: string): Promise<BookmarkCollection | undefined> {
      const created = await change('collection', () => bookmarkService.createCollection(name));
      if (created) setKnown(before => ({ ...before, collections: [created, ...before.collections] }));
      return created;
    },

    async move(messageId: string, collectionId: string | undefined): Promise<void> {
      const bookmark = { contentType: 'message', contentId: messageId, collectionId };
      const stored = await change(messageId, () => bookmarkService.saveBookmark(bookmark));
      if (stored) setKnown(before => ({ ...before, bookmarks: new Map(before.bookmarks).set(messageId, stored) }));
    },
  };
}
