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

export interface NewBookmark {
  readonly contentType: string;
  readonly contentId: string;
  /** Without one the bookmark leaves the collection it was in. */
  readonly collectionId?: string | undefined;
  readonly metadata?: Readonly<Record<string, unknown>> | undefined;
}

/** Asked to, lists raise a failure instead of answering an empty list. */
export interface BookmarkListOptions {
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

export declare const bookmarkService: BookmarkService;
