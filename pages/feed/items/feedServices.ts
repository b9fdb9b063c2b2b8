import type { ServiceResult } from '#core/values/serviceResult.ts';
import { service } from '#shell/kernel/service.ts';
import type { FeedItem } from './feedItems.ts';

export interface FeedPage {
  readonly items: readonly FeedItem[];
  readonly hasMore: boolean;
  readonly nextCursor: string | null;
}

/** Provided by the home feed. */
export interface FeedReader {
  listPage(query: {
    limit: number;
    cursor?: string | null;
    userId: string;
    signal: AbortSignal;
  }): Promise<ServiceResult<FeedPage>>;
  /** The entries as they are now of at most 200 messages; those that have left the feed are absent. */
  listSources(query: {
    messageIds: readonly string[];
    userId: string;
    signal: AbortSignal;
  }): Promise<ServiceResult<readonly FeedItem[]>>;
}

export const feedReader = service<FeedReader | null>('feedReader', null);

/** Something in the feed may have changed. */
export interface FeedChange {
  /** After a time without news: anything may have happened. */
  readonly isReturn?: boolean;
  readonly message?: { readonly id: string; readonly isDeleted: boolean };
}

/** Provided by the shell's live data. Answers the function that ends it. */
export const feedNews = service<{ follow(userId: string, listener: (change: FeedChange) => void): () => void }>(
  'feedNews',
  { follow: () => () => {} },
);
