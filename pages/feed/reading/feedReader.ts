import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { MentionFeedItem } from '../items/mentionFeedItem.ts';

export interface MentionFeedPage {
  readonly items: readonly MentionFeedItem[];
  readonly hasMore: boolean;
  readonly nextCursor: string | null;
}

export interface FeedReader {
  /** The newest first, from the beginning unless a cursor says where the last page ended. */
  listPage(query: { limit: number; cursor?: string | null }): Promise<ServiceResult<MentionFeedPage>>;
  /** The entries as they are now of at most 200 messages; those that have left the feed are absent. */
  listSources(query: { messageIds: readonly string[] }): Promise<ServiceResult<readonly MentionFeedItem[]>>;
}

/** Its code comes with the first question. */
export const feedReader: FeedReader = {
  listPage: async query => (await import('./mentionFeedService.ts')).mentionFeedService.listPage(query),
  listSources: async query => (await import('./mentionFeedService.ts')).mentionFeedService.listSources(query),
};
